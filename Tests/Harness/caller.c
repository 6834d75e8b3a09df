/* Calls the system whenever the program asks it to, for measuring: one handle goes out, one int32 comes back. */
#include "script_library.h"

#include <string.h>

static const struct bridge_api *api;

__attribute__((visibility("default"))) int32_t Caller_Ask(int32_t id, int32_t handle)
{
    const int32_t call[2] = {id, handle};
    struct bridge_stack *stack = api->stack;
    memcpy(stack->bytes, call, sizeof call);
    stack->length = sizeof call;
    stack->position = -1;
    api->call();

    int32_t answer = -1;
    if (stack->position == 0)
        memcpy(&answer, stack->bytes, sizeof answer);
    return answer;
}

static void serve(void) { api->stack->length = 0; }

script_entry Script_Setup(const struct bridge_api *bridge)
{
    api = bridge;
    return serve;
}

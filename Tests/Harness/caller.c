/* Calls the system whenever the program asks it to, for measuring. */
#include "script_library.h"

#include <string.h>

static const struct bridge_api *api;

/* A call's id and arguments go out, its int32 answer comes back; -1 when there is none. */
__attribute__((visibility("default"))) int32_t Caller_Send(const void *message, int32_t length)
{
    struct bridge_stack *stack = api->stack;
    memcpy(stack->bytes, message, (size_t)length);
    stack->length = length;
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

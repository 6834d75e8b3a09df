/* A whole script library: makes an object when the game starts, moves it each frame and tells where it has come to. */
#include "script_library.h"
#include "script_numbers.h"

#include <stdio.h>
#include <string.h>

static const struct bridge_api *api;
static int twin; /* its address names our side of the object */
static int32_t instance_id;

static void put(const void *value, int32_t size)
{
    struct bridge_stack *stack = api->stack;
    api->reserve(stack->length + size);
    memcpy(stack->bytes + stack->length, value, (size_t)size);
    stack->length += size;
}

static void put_int(int32_t value) { put(&value, sizeof value); }

static void put_address(const void *value) { put(&value, sizeof value); }

static void put_text(const char *text)
{
    put_address(text);
    put_int((int32_t)strlen(text));
}

static void begin(int32_t id)
{
    api->stack->length = 0;
    put_int(id);
}

/* 1 when the answer that was expected has come. */
static int send(void *answer, int32_t size)
{
    struct bridge_stack *stack = api->stack;
    stack->position = -1;
    api->call();
    if (size == 0 || stack->position != 0 || stack->length < size)
        return 0;
    memcpy(answer, stack->bytes, (size_t)size);
    return 1;
}

static void start(void)
{
    int32_t handle = 0;
    begin(MethodSigCS_GO_AllocWithName);
    put_address(&twin);
    put_text("spinner");
    if (!send(&handle, sizeof handle))
        return;

    begin(MethodSigCS_GO_GetInstanceID);
    put_int(handle);
    send(&instance_id, sizeof instance_id);
}

static void tick(void)
{
    float position[3];
    begin(MethodSigCS_Transform_GetPosition);
    put_int(instance_id);
    if (!send(position, sizeof position))
        return;

    position[0] += 1.5f;
    begin(MethodSigCS_Transform_SetPosition);
    put_int(instance_id);
    put(position, sizeof position);
    send(0, 0);

    char text[64];
    snprintf(text, sizeof text, "The spinner is at %.1f.", (double)position[0]);
    const uint8_t information = 0;
    begin(MethodSigCS_Log);
    put(&information, 1);
    put_text(text);
    send(0, 0);
}

static void serve(void)
{
    int32_t id;
    memcpy(&id, api->stack->bytes, sizeof id);
    if (id == MethodSigScript_ApplicationStart)
        start();
    else if (id == MethodSigScript_OnEngineTick)
        tick();

    api->stack->length = 0; /* nothing here is answered */
    api->stack->position = -1;
}

script_entry Script_Setup(const struct bridge_api *bridge)
{
    api = bridge;
    return serve;
}

/* Writes calls onto the shared stack and reads their answers: the few functions that every script library in C needs. */
#ifndef SCRIPT_CLIENT_H
#define SCRIPT_CLIENT_H

#include "script_library.h"
#include "script_numbers.h"

#include <stdio.h>
#include <stdlib.h>
#include <string.h>

static const struct bridge_api *api; /* set it in Script_Setup */

/* The stack's position while a call is put together: whoever sends it sets another. */
enum { unsent = -2 };

static inline void put(const void *value, int32_t size)
{
    struct bridge_stack *stack = api->stack;
    api->reserve(stack->length + size);
    memcpy(stack->bytes + stack->length, value, (size_t)size);
    stack->length += size;
}

static inline void put_byte(uint8_t value) { put(&value, sizeof value); }

static inline void put_int(int32_t value) { put(&value, sizeof value); }

static inline void put_vector(float x, float y, float z) { put((float[]){x, y, z}, 3 * sizeof(float)); }

static inline void put_address(const void *value) { put(&value, sizeof value); }

static inline void put_text(const char *text)
{
    put_address(text);
    put_int((int32_t)strlen(text));
}

/* The id of the system's call that lies on the stack, then its arguments by their place. */
static inline int32_t incoming(void)
{
    int32_t call;
    memcpy(&call, api->stack->bytes, sizeof call);
    return call;
}

/* No other call may be made before this one is sent, not even to work out an argument: both would share one message. */
static inline void begin(int32_t call)
{
    struct bridge_stack *stack = api->stack;
    if (stack->position == unsent)
        fprintf(stderr, "[script] call %d was begun before call %d was sent, whose message is lost\n", (int)call, (int)incoming());
    stack->length = 0;
    stack->position = unsent;
    put_int(call);
}

/* 1 when an answer of that size has come. */
static inline int send_call(void *answer, int32_t size)
{
    struct bridge_stack *stack = api->stack;
    stack->position = -1;
    api->call();
    if (size == 0 || stack->position != 0 || stack->length < size)
        return 0;
    memcpy(answer, stack->bytes, (size_t)size);
    return 1;
}

/* A handle or another int; 0 without an answer. */
static inline int32_t send_for_int(void)
{
    int32_t answer = 0;
    send_call(&answer, sizeof answer);
    return answer;
}

static inline void get_argument(int32_t offset, void *value, int32_t size) { memcpy(value, api->stack->bytes + 4 + offset, (size_t)size); }

/* Ends a call of the system; a null pointer for no answer. */
static inline void answer_with(const void *twin)
{
    api->stack->length = 0;
    if (twin)
        put_address(twin);
    api->stack->position = -1;
}

/* Any address serves as a twin, as long as it is not 0. These are only numbers: nothing stands behind them. */
static inline void *new_twin(void)
{
    static uintptr_t last;
    return (void *)++last;
}

/* The handle behind each twin, 0 when it has gone. Calls that find, copy or make something answer its twin, and nearly all
   others want its handle. */
static int32_t *handles;
static uintptr_t handle_room;

static inline int32_t know(const void *twin, int32_t handle)
{
    uintptr_t number = (uintptr_t)twin;
    if (number >= handle_room) {
        uintptr_t room = 2 * number + 64;
        handles = realloc(handles, room * sizeof *handles);
        memset(handles + handle_room, 0, (room - handle_room) * sizeof *handles);
        handle_room = room;
    }
    return handles[number] = handle;
}

static inline int32_t handle_of(const void *twin) { return (uintptr_t)twin < handle_room ? handles[(uintptr_t)twin] : 0; }

/* For calls that answer a twin: the handle behind it. */
static inline int32_t send_for_handle(void)
{
    void *twin = 0;
    send_call(&twin, sizeof twin);
    return handle_of(twin);
}

/* The twin to answer with when the system asks for one (GOAlloc, ComAlloc, Asset...Alloc): the handle comes last. */
static inline void *meet(void)
{
    int32_t handle;
    void *twin = new_twin();
    memcpy(&handle, api->stack->bytes + api->stack->length - sizeof handle, sizeof handle);
    know(twin, handle);
    return twin;
}

static inline int32_t new_object(const char *name)
{
    void *twin = new_twin();
    begin(MethodSigCS_GO_AllocWithName);
    put_address(twin);
    put_text(name);
    return know(twin, send_for_int());
}

/* By the full name of component-names.md; once for each class. */
static inline int32_t register_class(const char *name)
{
    void *twin = new_twin();
    begin(MethodSigCS_Component_TypeBind);
    put_address(twin);
    put_byte(1);
    put_text(name);
    put_byte(1);
    return know(twin, send_for_int());
}

static inline int32_t add_component(int32_t object, int32_t type)
{
    void *twin = new_twin();
    begin(MethodSigCS_Component_CreateAddWrap);
    put_address(twin);
    put_int(object);
    put_int(type);
    return know(twin, send_for_int());
}

/* The engine's own calls name an object by this. */
static inline int32_t instance_id(int32_t object)
{
    begin(MethodSigCS_GO_GetInstanceID);
    put_int(object);
    return send_for_int();
}

static inline void move_to(int32_t object, float x, float y, float z)
{
    int32_t id = instance_id(object);
    begin(MethodSigCS_Transform_SetPosition);
    put_int(id);
    put_vector(x, y, z);
    send_call(0, 0);
}

static inline void say(const char *text)
{
    begin(MethodSigCS_Log);
    put_byte(0);
    put_text(text);
    send_call(0, 0);
}

#endif

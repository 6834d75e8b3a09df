/* A whole script library: a lit cube before a camera, turned a little in each frame. */
#include "script_client.h"

static int32_t cube; /* its handle */
static float turn[4];

static void start(void)
{
    int32_t eye = new_object("eye");
    add_component(eye, register_class("Engine.Camera"));
    add_component(eye, register_class("Engine.Light"));
    move_to(eye, 0.0f, 0.0f, -3.0f);

    begin(MethodSigCS_GO_CreatePrimitive);
    put_int(PrimitiveKind_Cube);
    cube = send_for_handle(); /* the system has asked for the cube's twin meanwhile, and told its handle */
    memcpy(turn, (float[]){0.3f, 0.0f, 0.0f, 0.95f}, sizeof turn);
}

static void tick(void)
{
    /* A small turn about the upright axis, before the turn so far; the engine brings it to unit length. */
    const float step = 0.01f, x = turn[0], y = turn[1], z = turn[2], w = turn[3];
    memcpy(turn, (float[]){x + step * z, y + step * w, z - step * x, w - step * y}, sizeof turn);

    int32_t id = instance_id(cube);
    begin(MethodSigCS_Transform_SetRotation);
    put_int(id);
    put(turn, sizeof turn);
    send_call(0, 0);
    begin(MethodSigCS_Transform_GetRotation);
    put_int(id);
    send_call(turn, sizeof turn);
}

static void serve(void)
{
    void *twin = 0;
    switch (incoming()) {
    case MethodSigScript_ApplicationStart:
        start();
        break;
    case MethodSigScript_OnEngineTick:
        tick();
        break;
    case MethodSigScript_GOAlloc:
        twin = meet();
        break;
    case MethodSigScript_ObjectFreeNativePtr:
        get_argument(0, &twin, sizeof twin);
        know(twin, 0);
        twin = 0;
        break;
    }
    answer_with(twin);
}

script_entry Script_Setup(const struct bridge_api *bridge)
{
    api = bridge;
    return serve;
}

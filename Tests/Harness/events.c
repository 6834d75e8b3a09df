/* A script library that hears events: an image that can be clicked, and a ball that falls through a trigger. */
#include "script_client.h"

static void listen_to(int32_t call, int32_t object, int32_t events)
{
    begin(call);
    put_int(object);
    put_int(0);
    put_int(events);
    send_call(0, 0);
}

static void set(int32_t call, int32_t handle, const void *value, int32_t size)
{
    begin(call);
    put_int(handle);
    put(value, size);
    send_call(0, 0);
}

static void make_image(void)
{
    int32_t screen = new_object("screen"), image = new_object("image");
    int32_t canvas = add_component(screen, register_class("Engine.Canvas"));
    set(MethodSigCS_Canvas_SetRenderMode, canvas, &(int32_t){CanvasRenderMode_ScreenSpaceOverlay}, 4);
    add_component(screen, register_class("Engine.UI.GraphicRaycaster"));
    add_component(screen, register_class("Engine.UI.EventSystem"));

    add_component(image, register_class("Engine.UI.Image"));
    begin(MethodSigCS_Transform_SetParent);
    put_int(image);
    put_int(screen);
    put_byte(0);
    send_call(0, 0);
    listen_to(MethodSigCS_GO_UIEventChanged, image, 1 << UIEventKind_PointerClick);
}

static void make_trigger(void)
{
    int32_t zone = new_object("zone"), ball = new_object("ball");
    set(MethodSigCS_Collider_SetIsTrigger, add_component(zone, register_class("Engine.BoxCollider")), &(uint8_t){1}, 1);
    listen_to(MethodSigCS_GO_EventChanged, zone, 1 << 10);

    move_to(ball, 0.0f, 2.0f, 0.0f);
    add_component(ball, register_class("Engine.SphereCollider"));
    add_component(ball, register_class("Engine.Rigidbody"));
}

static void serve(void)
{
    void *twin = 0;
    switch (incoming()) {
    case MethodSigScript_ApplicationStart:
        make_image();
        make_trigger();
        break;
    case MethodSigScript_GOAlloc: /* the system has objects of its own to tell of, such as those of its sound */
        twin = meet();
        break;
    case MethodSigScript_GODoUIEvent:
        say("The image was clicked.");
        break;
    case MethodSigScript_GODoTriggerEvent:
        say("The ball has entered the zone.");
        break;
    }
    answer_with(twin);
}

script_entry Script_Setup(const struct bridge_api *bridge)
{
    api = bridge;
    return serve;
}

/*
 * The interface between the native bridge and a script library. script-library.md tells how to use it.
 * Everything here runs on the main thread of the program that loads the library.
 */
#ifndef SCRIPT_LIBRARY_H
#define SCRIPT_LIBRARY_H

#include <stdint.h>

#ifdef __cplusplus
extern "C" {
#endif

/* The one message that is on its way: a call (int32 id, arguments) or an answer (the result alone). */
struct bridge_stack {
    int32_t position; /* -1: the last call has no answer; 0: a message for the script is here */
    int32_t length;   /* bytes of the message, 0 for none */
    int32_t capacity; /* bytes that fit without reserve() */
    uint8_t *bytes;   /* moves when reserve() grows it */
};

struct bridge_api {
    int32_t size;                  /* of this struct; members are only ever added at its end */
    struct bridge_stack *stack;
    void (*reserve)(int32_t size); /* capacity is at least size afterwards, the message stays */
    void (*call)(void);            /* sends the message as a call of the system */
    void (*call_bridge)(void);     /* sends the message as a call of the native bridge */
};

typedef void (*script_entry)(void);

/*
 * Exported by every script library. Called at each set-up, also again in the same process. Returns the function that
 * the system calls whenever a message for the script is on the stack; a null pointer refuses to start.
 */
__attribute__((visibility("default"))) script_entry Script_Setup(const struct bridge_api *api);

#ifdef __cplusplus
}
#endif

#endif

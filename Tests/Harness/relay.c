/* A script library that leaves everything to the program that has loaded it: tests play the script in C#. */
#include "script_library.h"

typedef script_entry (*setup_function)(const struct bridge_api *api);

static setup_function setup;

__attribute__((visibility("default"))) void Relay_Connect(setup_function function) { setup = function; }

script_entry Script_Setup(const struct bridge_api *api) { return setup ? setup(api) : 0; }

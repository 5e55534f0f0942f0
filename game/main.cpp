#include "engine/run/run.h"

int main(int argc, char** argv) { return engine::Run({argv + 1, argv + argc}, {.scene = "Example"}); }

// The shaders that come with the engine. Private to this room.
#pragma once

#include "engine/draw/material.h"

namespace engine {

const ShaderSource* FindShader(std::string_view name);

// What every shader begins and ends with.
extern const char* const kVertexShader;
extern const char* const kShaderHead;
extern const char* const kShaderEnd;

}  // namespace engine

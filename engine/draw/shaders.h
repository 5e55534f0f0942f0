// The shaders that come with the engine. Private to this room.
#pragma once

#include "engine/draw/material.h"

namespace engine {

const ShaderSource* FindShader(std::string_view name);

// GLSL shared by all shaders: the vertex shader, and the fragment shader's prologue and epilogue.
extern const char* const kVertexShader;
extern const char* const kShaderHead;
extern const char* const kShaderEnd;

}  // namespace engine

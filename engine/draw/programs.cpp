/*
 * Compiles shaders and keeps the linked programs, up to four for each shader name, one for each
 * mix of tint and clip. Of builds a program on demand, looks up its uniforms and gives each
 * texture its unit, so that a draw call only has to set values. Whatever fails is logged and
 * replaced by the standard shader under the name that was asked for, so it is tried and logged
 * once. All of it needs a current OpenGL context.
 */
#include "engine/draw/programs.h"

#include <GLES3/gl3.h>

#include "engine/draw/shaders.h"
#include "engine/value/log.h"

namespace engine {

static GLuint Compiled(GLenum kind, const std::string& source, const std::string& name) {
  const GLuint shader = glCreateShader(kind);
  const char* text = source.c_str();
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);
  GLint ok = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &ok);
  if (ok) return shader;
  char why[2000] = "";
  glGetShaderInfoLog(shader, sizeof why, nullptr, why);
  LogError("the shader '" + name + "' can't be read: " + why);
  glDeleteShader(shader);
  return 0;
}

unsigned LinkProgram(const std::string& vertex, const std::string& fragment, const std::string& name) {
  // Both are compiled before either is checked, so that one run logs the errors of both.
  const GLuint a = Compiled(GL_VERTEX_SHADER, vertex, name), b = Compiled(GL_FRAGMENT_SHADER, fragment, name);
  if (!a || !b) return 0;
  const GLuint program = glCreateProgram();
  glAttachShader(program, a);
  glAttachShader(program, b);
  glLinkProgram(program);
  // The linked program keeps what it needs; this only gives up our hold on the shaders.
  glDeleteShader(a);
  glDeleteShader(b);
  GLint ok = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &ok);
  if (!ok) LogError("the shader '" + name + "' can't be linked");
  return ok ? program : 0;
}

Programs::Programs() {
  for (int needs = 0; needs < kMixes; ++needs) Of(Name(), needs);  // in a battle they would stall it
}

Program& Programs::Of(Name shader, int needs) {
  static const Name standard("standard");
  const std::string& name = (shader.Empty() ? standard : shader).Text();
  // The remainder drops kSmaller, which changes no program: needs of 5 and of 1 share one.
  std::unique_ptr<Program>& entry = all[name][needs % kMixes];
  if (entry) return *entry;
  entry = std::make_unique<Program>();
  Program& program = *entry;
  const ShaderSource* source = Materials::Shader(name);
  if (!source) {
    LogError("there is no shader '" + name + "'");
    source = FindShader("standard");
  }
  // Reads `source` when it is called, so the second call below links the standard code. The
  // #version line must come first in the text.
  const auto linked = [&](const std::string& called) {
    std::string parts = "#version 300 es\n";
    if (needs & kTint) parts += "#define TINTS\n";
    if (needs & kClip) parts += "#define CLIPS\n";
    return LinkProgram(kVertexShader, parts + kShaderHead + source->code + kShaderEnd, called);
  };
  program.handle = linked(name);
  if (!program.handle) {
    source = FindShader("standard");
    program.handle = linked("standard");
  }
  // Gives -1 for a uniform that the shader lacks or doesn't use; setting a value there does
  // nothing.
  const auto place = [&](const char* uniform) { return glGetUniformLocation(program.handle, uniform); };
  program.defaults = source->defaults;
  program.view = place("View");
  program.region = place("Region");
  program.pixelSize = place("PixelSize");
  program.screenSize = place("ScreenSize");
  program.clipArea = place("ClipArea");
  program.clipEdge = place("ClipEdge");
  program.adds = place("Adds");
  program.time = place("_Time");
  program.looksBehind = place("Backdrop") >= 0;
  // glUniform1i writes to the program in use, so this must come before the units are set.
  glUseProgram(program.handle);
  glUniform1i(place("Pixels"), 0);
  glUniform1i(place("Backdrop"), kBackdropUnit);
  GLint count = 0;
  glGetProgramiv(program.handle, GL_ACTIVE_UNIFORMS, &count);
  // Unit 0 is for Pixels and 1 for Backdrop, so a shader's own textures start at 2.
  int unit = kBackdropUnit + 1;
  for (GLint i = 0; i < count; ++i) {
    char uniform[100];
    GLint size = 0;
    GLenum type = 0;
    glGetActiveUniform(program.handle, i, sizeof uniform, nullptr, &size, &type, uniform);
    // A leading underscore marks a material's property, except _Time, which has a field of its
    // own.
    if (uniform[0] != '_' || std::string_view(uniform) == "_Time") continue;
    Program::Property property{Name(uniform), place(uniform), type};
    if (type == GL_SAMPLER_2D) glUniform1i(property.place, property.unit = unit++);
    program.properties.push_back(property);
  }
  return program;
}

}  // namespace engine

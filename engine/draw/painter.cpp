#include "engine/draw/painter.h"

#include <GLES3/gl3.h>

#include <ranges>

#include "engine/draw/shaders.h"
#include "engine/object/game.h"
#include "engine/value/log.h"

namespace engine {

// --- Programs ---

struct Painter::Program {
  GLuint handle = 0;
  struct Property {
    Name name;
    GLint place;
    GLenum type;
    int unit = -1;  // of a texture
  };
  std::vector<Property> properties;
  MaterialProperties defaults;
  GLint view, region, pixelSize, screenSize, clipArea, clipEdge, adds, time;
  bool looksBehind = false;

  GLint Place(const char* name) const { return glGetUniformLocation(handle, name); }
};

namespace {

// What a draw call needs of its program and its texture's filter. Without a graphics card every pixel pays
// for all that they could do.
enum Needs {
  kTint = 1,     // flash, grey or freeze
  kClip = 2,     // by a mask with soft or round edges
  kSmaller = 4,  // shown smaller than its pixels: from the texture's smaller copy too
};

struct QuadNeeds {
  int needs = 0;
  float area = 1;  // in pixels of the screen

  // `texels`: of the whole texture; `pixels`: in a unit of the world.
  QuadNeeds(const Vertex* quad, Vec2 texels, Vec2 pixels) {
    for (const Vertex* corner = quad; corner < quad + 4; ++corner) {
      const float* effects = corner->effects;
      if (effects[0] != 0 || effects[1] != 0 || effects[2] != 0) needs |= kTint;
    }
    for (const Vertex* next : {quad + 1, quad + 3}) {
      const float shown = Length(Vec2{next->x - quad->x, next->y - quad->y} * pixels);
      const float held = Length(Vec2{next->u - quad->u, next->v - quad->v} * texels);
      if (held > shown * 1.25f) needs |= kSmaller;  // up to there it would only blur
      area *= shown;
    }
  }
};

// Parts a call's quads where a large one needs less, or any needs more: draw(needs, first, count).
template <class Draw>
void DrawByNeeds(const Vertex* vertices, const Batch::Call& call, Vec2 pixels, Draw draw) {
  constexpr float kLarge = 10'000;  // pixels; fewer are not worth a draw call
  const Vec2 texels = call.texture ? Vec2(call.texture->Width(), call.texture->Height()) : Vec2();
  int needs = 0, first = call.first;
  for (int i = first; i < call.first + call.count; ++i) {
    const QuadNeeds quad(vertices + size_t(i) * 4, texels, pixels);
    const bool isLarge = quad.area > kLarge;
    if (isLarge ? quad.needs == needs : (quad.needs & ~needs) == 0) continue;
    if (i > first) draw(needs, first, i - first);
    needs = isLarge ? quad.needs : quad.needs | needs;
    first = i;
  }
  draw(needs, first, call.first + call.count - first);
}

bool IsOpaque(const std::vector<uint8_t>& pixels) {
  for (size_t alpha = 3; alpha < pixels.size(); alpha += 4) {
    if (pixels[alpha] != 255) return false;
  }
  return true;
}

// Lets through the pixels whose middles lie in a part of the world. The view shows `visible` in `area`.
void ScissorTo(const Rect& part, const Rect& visible, const Rect& area, Vec2 pixels) {
  const auto pixel = [](float edge) { return static_cast<int>(std::ceil(edge - 0.5f)); };
  const Vec2 from = (part.Min() - visible.Min()) * pixels, past = (part.Max() - visible.Min()) * pixels;
  const int left = pixel(area.x + std::max(from.x, 0.f)), bottom = pixel(area.y + std::max(from.y, 0.f)),
            right = pixel(area.x + std::min(past.x, area.width)),
            top = pixel(area.y + std::min(past.y, area.height));
  glScissor(left, bottom, std::max(right - left, 0), std::max(top - bottom, 0));
}

constexpr int kBackdropUnit = 1, kFirstFreeUnit = 2;
constexpr int kUploadedPixels = 500'000;  // a picture; its last page may go beyond
constexpr double kKeptSeconds = 20;       // so long an unwanted page is kept after its last use

const char* const kSweepVertex = R"(#version 300 es
out vec2 uv;
void main() {
  uv = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
  gl_Position = vec4(uv * 2.0 - 1.0, 0.0, 1.0);
}
)";
// Bloom: bright parts shrink, are smeared across and up, and light up what is darker than they. A program for
// each step: without a graphics card, every branch of a shader runs for every pixel.
const char* const kSweepHead = R"(#version 300 es
precision highp float;
in vec2 uv;
out vec4 painted;
uniform sampler2D Pixels;
uniform vec4 Step;  // x, y: from pixel to pixel; z: strength
)";
const char* const kTakeBright = R"(
void main() {
  vec3 c = vec3(0.0);
  for (int i = 0; i < 4; ++i) {
    vec3 s = texture(Pixels, uv + (vec2(i & 1, i >> 1) * 2.0 - 1.0) * Step.xy).rgb;
    float peak = max(s.r, max(s.g, s.b));
    c += s * smoothstep(0.55, 1.0, peak);
  }
  painted = vec4(c * 0.25, 1.0);
}
)";
const char* const kSmear = R"(
void main() {
  vec3 c = texture(Pixels, uv).rgb * 0.1964826;
  c += (texture(Pixels, uv + Step.xy * 1.4117647).rgb + texture(Pixels, uv - Step.xy * 1.4117647).rgb) * 0.2969069;
  c += (texture(Pixels, uv + Step.xy * 3.2941176).rgb + texture(Pixels, uv - Step.xy * 3.2941176).rgb) * 0.0944704;
  c += (texture(Pixels, uv + Step.xy * 5.1764706).rgb + texture(Pixels, uv - Step.xy * 5.1764706).rgb) * 0.0103814;
  painted = vec4(c, 1.0);
}
)";
const char* const kAddLight = R"(
void main() { painted = vec4(texture(Pixels, uv).rgb * Step.z, 0.0); }
)";

GLuint Compiled(GLenum kind, const std::string& source, const std::string& name) {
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

GLuint Linked(const std::string& vertex, const std::string& fragment, const std::string& name) {
  const GLuint a = Compiled(GL_VERTEX_SHADER, vertex, name), b = Compiled(GL_FRAGMENT_SHADER, fragment, name);
  if (!a || !b) return 0;
  const GLuint program = glCreateProgram();
  glAttachShader(program, a);
  glAttachShader(program, b);
  glLinkProgram(program);
  glDeleteShader(a);
  glDeleteShader(b);
  GLint ok = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &ok);
  if (!ok) LogError("the shader '" + name + "' can't be linked");
  return ok ? program : 0;
}

}  // namespace

Painter::Program& Painter::ProgramOf(Name shader, int needs) {
  static const Name standard("standard");
  const std::string& name = (shader.Empty() ? standard : shader).Text();
  std::unique_ptr<Program>& entry = programs[name][needs % kPrograms];
  if (entry) return *entry;
  entry = std::make_unique<Program>();
  Program& program = *entry;
  const ShaderSource* source = Materials::Shader(name);
  if (!source) {
    LogError("there is no shader '" + name + "'");
    source = FindShader("standard");
  }
  const auto linked = [&](const std::string& called) {
    std::string parts = "#version 300 es\n";
    if (needs & kTint) parts += "#define TINTS\n";
    if (needs & kClip) parts += "#define CLIPS\n";
    return Linked(kVertexShader, parts + kShaderHead + source->code + kShaderEnd, called);
  };
  program.handle = linked(name);
  if (!program.handle) {
    source = FindShader("standard");
    program.handle = linked("standard");
  }
  program.defaults = source->defaults;
  program.view = program.Place("View");
  program.region = program.Place("Region");
  program.pixelSize = program.Place("PixelSize");
  program.screenSize = program.Place("ScreenSize");
  program.clipArea = program.Place("ClipArea");
  program.clipEdge = program.Place("ClipEdge");
  program.adds = program.Place("Adds");
  program.time = program.Place("_Time");
  program.looksBehind = program.Place("Backdrop") >= 0;
  glUseProgram(program.handle);
  glUniform1i(program.Place("Pixels"), 0);
  glUniform1i(program.Place("Backdrop"), kBackdropUnit);
  GLint count = 0;
  glGetProgramiv(program.handle, GL_ACTIVE_UNIFORMS, &count);
  int unit = kFirstFreeUnit;
  for (GLint i = 0; i < count; ++i) {
    char uniform[100];
    GLint size = 0;
    GLenum type = 0;
    glGetActiveUniform(program.handle, i, sizeof uniform, nullptr, &size, &type, uniform);
    if (uniform[0] != '_' || std::string_view(uniform) == "_Time") continue;
    Program::Property property{Name(uniform), program.Place(uniform), type};
    if (type == GL_SAMPLER_2D) glUniform1i(property.place, property.unit = unit++);
    program.properties.push_back(property);
  }
  return program;
}

// --- Textures and targets ---

// 0 for a page that is not there yet, unless the picture waits for it.
unsigned Painter::ShownHandleOf(const Texture& texture) {
  const bool isPage = !texture.path.empty();
  if (!isPage || texture.handle || waits) return HandleOf(texture);
  missing.insert(&texture);
  return 0;
}

// One, at most: the gaps between pictures allow no more.
bool Painter::HasSmallerCopy(const Texture& texture) {
  return !texture.path.empty() && !texture.enlarged && std::max(texture.width, texture.height) > 1;
}

unsigned Painter::HandleOf(const Texture& texture) {
  if (!texture.path.empty()) used[&texture] = Time().realTime;
  texture.Read();
  const bool color = texture.kind == Texture::Kind::Color;
  const bool fresh = texture.handle == 0;
  if (!fresh && texture.changedPast == 0) return texture.handle;
  if (texture.pixels.empty()) return texture.handle;
  const int from = fresh ? 0 : texture.changedFrom, past = fresh ? texture.height : texture.changedPast;
  const uint8_t* rows = texture.pixels.data() + size_t(from) * texture.width * (color ? 4 : 1);
  if (fresh) glGenTextures(1, &texture.handle);
  opaque.erase(&texture);
  if (fresh && color && IsOpaque(texture.pixels)) opaque.insert(&texture);
  glBindTexture(GL_TEXTURE_2D, texture.handle);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  const GLenum format = color ? GL_RGBA : GL_RED;
  if (fresh) {
    const bool fromFile = !texture.path.empty();
    const bool hasSmaller = HasSmallerCopy(texture);
    glTexStorage2D(GL_TEXTURE_2D, hasSmaller ? 2 : 1, color ? GL_RGBA8 : GL_R8, texture.width,
                   texture.height);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, texture.width, texture.height, format, GL_UNSIGNED_BYTE, rows);
    if (hasSmaller) glGenerateMipmap(GL_TEXTURE_2D);
    if (fromFile) texture.pixels = std::vector<uint8_t>();
    const GLint between = texture.smooth ? GL_LINEAR : GL_NEAREST;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, between);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, hasSmaller ? GL_LINEAR_MIPMAP_LINEAR : between);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, texture.repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, texture.repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    if (!color) {  // white, multiplied by its alpha
      for (const GLenum part : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A}) {
        glTexParameteri(GL_TEXTURE_2D, part, GL_RED);
      }
    }
  } else {
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, from, texture.width, past - from, format, GL_UNSIGNED_BYTE, rows);
  }
  texture.changedFrom = texture.changedPast = 0;
  return texture.handle;
}

void Painter::TendPages(const std::vector<std::unique_ptr<Texture>>& pages) {
  for (const auto& page : pages) {
    if (!missing.contains(page.get()) || page->Loaded()) continue;
    page->ReadAhead();
    page->wanted = false;  // not by the scene
  }
  int pixels = 0;
  for (const bool lacked : {true, false}) {  // what is seen comes first
    for (const auto& page : pages) {
      if (pixels > kUploadedPixels || !page->ReadyAhead() || missing.contains(page.get()) != lacked) continue;
      HandleOf(*page);
      pixels += page->width * page->height;
    }
  }
  missing.clear();

  for (const auto& page : pages) {
    if (!page->wanted && page->handle && Time().realTime - used[page.get()] > kKeptSeconds) page->Free();
  }
}

void Painter::Forget(const Texture& texture) {
  opaque.erase(&texture);
  if (texture.handle && !texture.camera) glDeleteTextures(1, &texture.handle);
}

void Painter::Drop(Target& target) {
  if (target.frame) glDeleteFramebuffers(1, &target.frame);
  if (target.color) glDeleteTextures(1, &target.color);
  if (target.depth) glDeleteRenderbuffers(1, &target.depth);
  target = {};
}

void Painter::Fit(Target& target, int width, int height, bool deep) {
  if (target.width == width && target.height == height) return;
  Drop(target);
  target.width = width;
  target.height = height;
  glGenFramebuffers(1, &target.frame);
  glBindFramebuffer(GL_FRAMEBUFFER, target.frame);
  glGenTextures(1, &target.color);
  glBindTexture(GL_TEXTURE_2D, target.color);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target.color, 0);
  if (!deep) return;
  glGenRenderbuffers(1, &target.depth);
  glBindRenderbuffer(GL_RENDERBUFFER, target.depth);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, width, height);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, target.depth);
}

// --- Painting ---

Painter::Painter() {
  const char* renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  isSoftware = renderer && std::string_view(renderer).starts_with("llvmpipe");
  glGenTextures(1, &white);
  glBindTexture(GL_TEXTURE_2D, white);
  const uint32_t pixel = ~0u;
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
  const auto sweep = [](const char* code) {
    const GLuint handle = Linked(kSweepVertex, std::string(kSweepHead) + code, "bloom");
    return SweepProgram{handle, glGetUniformLocation(handle, "Step")};
  };
  takeBright = sweep(kTakeBright), smear = sweep(kSmear), addLight = sweep(kAddLight);
  for (unsigned* buffer : {&vertices, &quads, &triangles}) glGenBuffers(1, buffer);
  glGenVertexArrays(1, &empty);
  glGenVertexArrays(1, &layout);
  glBindVertexArray(layout);
  glBindBuffer(GL_ARRAY_BUFFER, vertices);
  const auto part = [](int place, int count, GLenum type, GLboolean share, size_t offset) {
    glEnableVertexAttribArray(place);
    glVertexAttribPointer(place, count, type, share, sizeof(Vertex), reinterpret_cast<const void*>(offset));
  };
  part(0, 3, GL_FLOAT, GL_FALSE, offsetof(Vertex, x));
  part(1, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, u));
  part(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(Vertex, color));
  part(3, 4, GL_FLOAT, GL_FALSE, offsetof(Vertex, effects));
  for (int needs = 0; needs < kPrograms; ++needs)
    ProgramOf(Name(), needs);  // in a battle they would stall it
}

Painter::~Painter() = default;  // all goes with its context

void Painter::Upload(const Batch& batch) {
  glBindVertexArray(layout);
  glBindBuffer(GL_ARRAY_BUFFER, vertices);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(sizeof(Vertex)) * batch.VertexCount(), batch.Vertices(),
               GL_STREAM_DRAW);
  const int needed = (batch.VertexCount() + 3) / 4;
  if (needed > quadCount) {
    quadCount = std::max(needed, quadCount * 2);
    std::vector<uint32_t> indices;
    for (uint32_t quad = 0; quad < uint32_t(quadCount); ++quad) {
      for (const uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u}) indices.push_back(quad * 4 + corner);
    }
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, quads);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 4), indices.data(), GL_STATIC_DRAW);
  }
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, triangles);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(batch.Indices().size() * 4), batch.Indices().data(),
               GL_STREAM_DRAW);
}

void Painter::Use(Program& program, const DrawState& state, const Batch::Call& call, const Stage::View& view,
                  const Target& target) {
  glUseProgram(program.handle);
  glUniformMatrix4fv(program.view, 1, GL_FALSE, view.matrix.m);
  glUniform4f(program.region, state.region.x, state.region.y, state.region.width, state.region.height);
  if (call.texture) {
    glUniform2f(program.pixelSize, 1.f / std::max(1, call.texture->width),
                1.f / std::max(1, call.texture->height));
  }
  glUniform2f(program.screenSize, float(target.width), float(target.height));
  glUniform1f(program.adds, state.blend == Blend::Add ? 1.f : 0.f);
  glUniform1f(program.time, view.time);
  const MaskArea& clip = state.clip;
  glUniform4f(program.clipArea, clip.area.x, clip.area.y, clip.area.width, clip.area.height);
  glUniform3f(program.clipEdge, clip.softness.x, clip.softness.y, clip.corner);
  for (const Program::Property& property : program.properties) {
    const MaterialProperties::Entry* value = state.properties.Find(property.name);
    if (!value) value = Materials::Globals().Find(property.name);
    if (!value) value = program.defaults.Find(property.name);
    static const MaterialProperties::Entry none;
    if (!value) value = &none;
    const Vec4& v = value->value;
    switch (property.type) {
      case GL_FLOAT:
        glUniform1f(property.place, v.x);
        break;
      case GL_FLOAT_VEC2:
        glUniform2f(property.place, v.x, v.y);
        break;
      case GL_FLOAT_VEC3:
        glUniform3f(property.place, v.x, v.y, v.z);
        break;
      case GL_FLOAT_VEC4:
        glUniform4f(property.place, v.x, v.y, v.z, v.w);
        break;
      case GL_SAMPLER_2D:
        glActiveTexture(GL_TEXTURE0 + property.unit);
        glBindTexture(GL_TEXTURE_2D, value->texture ? HandleOf(*value->texture) : white);
        glActiveTexture(GL_TEXTURE0);
        break;
    }
  }
  if (state.blend == Blend::Opaque) {
    glDisable(GL_BLEND);
  } else {
    glEnable(GL_BLEND);
    glBlendFunc(state.blend == Blend::Multiply ? GL_DST_COLOR : GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  }
  if (state.depth) {
    glEnable(GL_DEPTH_TEST);
  } else {
    glDisable(GL_DEPTH_TEST);
  }
}

static bool FillsView(const Vertex* quad, const Stage::View& view) {
  const Vertex* opposite = quad + 2;
  const Vec2 most = view.visible.Max();
  constexpr float kHair = 0.004f;  // less than half a pixel
  return view.flat && quad[1].y == quad->y && quad[3].x == quad->x && quad->x <= view.visible.x + kHair &&
         quad->y <= view.visible.y + kHair && opposite->x >= most.x - kHair && opposite->y >= most.y - kHair;
}

static bool IsPlain(const DrawState& state) {
  return state.shader.Empty() && state.blend == Blend::Normal && !state.clipped;
}

// Whether a call begins with an opaque picture that fills the view.
bool Painter::HidesAll(const Batch& batch, const Batch::Call& call, const Stage::View& view) const {
  if (!call.quads || !call.texture || !opaque.contains(call.texture) || !IsPlain(batch.StateOf(call)))
    return false;
  const Vertex* quad = batch.Vertices() + size_t(call.first) * 4;
  return quad->color >> 24 == 255 && quad->effects[3] == 0 && FillsView(quad, view);
}

Painter::Shade Painter::FindShade(const Stage& stage) const {
  constexpr uint32_t kDark = 150;  // of 255: one that fades in counts once it hides the change
  const Batch& batch = stage.batch;
  for (const Stage::View& view : std::views::reverse(stage.Views())) {
    if (!view.into.Empty()) break;
    for (const Batch::Call& call : std::views::reverse(batch.Calls())) {
      // The player still flies in a battle that goes dark, so it stays sharp.
      if (view.bloom > 0 && call.layer < view.bloomPast) return {};
      if (!(view.layers >> call.layer & 1) || !call.quads || !IsPlain(batch.StateOf(call))) continue;
      for (int i = call.first + call.count; i-- > call.first;) {
        const Vertex* quad = batch.Vertices() + size_t(i) * 4;
        if (quad->color >> 24 > kDark && quad->u < -0.5f && quad->effects[3] == 0 && FillsView(quad, view))
          return {&view, &call, i};
      }
      if (call.count > 0 && HidesAll(batch, call, view)) return {};
    }
  }
  return {};
}

void Painter::Copy(const Target& from, const Target& to) {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, from.frame);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to.frame);
  glScissor(0, 0, to.width, to.height);
  glBlitFramebuffer(0, 0, from.width, from.height, 0, 0, to.width, to.height, GL_COLOR_BUFFER_BIT,
                    from.width == to.width ? GL_NEAREST : GL_LINEAR);
}

// Draws into the view's part of the target from here on, which is returned in pixels.
Rect Painter::Aim(const Target& target, const Stage::View& view) {
  const Rect area{view.area.x * target.width, view.area.y * target.height, view.area.width * target.width,
                  view.area.height * target.height};
  glBindFramebuffer(GL_FRAMEBUFFER, target.frame);
  glViewport(int(area.x), int(area.y), int(area.width), int(area.height));
  glScissor(int(area.x), int(area.y), int(area.width), int(area.height));
  return area;
}

void Painter::PaintCall(const Batch& batch, const Batch::Call& call, const Stage::View& view,
                        const Target& target) {
  const DrawState& state = batch.StateOf(call);
  const unsigned texture = call.texture ? ShownHandleOf(*call.texture) : white;
  if (!texture) return;
  const MaskArea& clip = state.clip;
  const bool isHard = view.flat && clip.softness == Vec2() && clip.corner == 0;
  const int clips = state.clipped && !isHard ? kClip : 0, most = kTint | kSmaller | clips;
  if (ProgramOf(state.shader, most).looksBehind) {
    Fit(backdrop, target.width, target.height, false);
    Copy(target, backdrop);
    glActiveTexture(GL_TEXTURE0 + kBackdropUnit);
    glBindTexture(GL_TEXTURE_2D, backdrop.color);
    glActiveTexture(GL_TEXTURE0);
  }
  const Rect area = Aim(target, view);
  const Vec2 pixels{area.width / view.visible.width, area.height / view.visible.height};  // in a unit
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, call.quads ? quads : triangles);
  const auto draw = [&](int needs, int first, int count) {
    Use(ProgramOf(state.shader, needs), state, call, view, target);
    glBindTexture(GL_TEXTURE_2D, texture);
    if (call.texture && HasSmallerCopy(*call.texture)) {
      glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                      needs & kSmaller ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    }
    const int indices = call.quads ? 6 : 1;
    glDrawElements(GL_TRIANGLES, count * indices, GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(size_t(first) * indices * 4));
  };
  if (state.clipped && isHard) ScissorTo(clip.area, view.visible, area, pixels);
  if (call.quads && view.flat && state.shader.Empty()) {
    DrawByNeeds(batch.Vertices(), call, pixels,
                [&](int needs, int first, int count) { draw(needs | clips, first, count); });
  } else {
    draw(most, call.first, call.count);
  }
}

// The calls of these sorting layers. From the shade on the target is the picture.
void Painter::PaintView(const Batch& batch, const Stage::View& view, Target*& target, int from, int past) {
  glBindVertexArray(layout);
  const auto shows = [&](const Batch::Call& call) {
    return (view.layers >> call.layer & 1) && call.layer >= from && call.layer < past && call.count > 0;
  };
  const Batch::Call* lowest = batch.Calls().data();
  for (const Batch::Call& call : batch.Calls()) {
    if (shows(call) && HidesAll(batch, call, view)) lowest = &call;
  }
  for (const Batch::Call& call : batch.Calls()) {
    if (!shows(call)) continue;
    if (&call < lowest) {  // below a dialog that fills the screen; its page must be there when that closes
      if (call.texture) ShownHandleOf(*call.texture);
      continue;
    }
    Batch::Call rest = call;
    if (&view == shade.view && &call == shade.call) {
      rest.count = shade.quad - call.first;
      PaintCall(batch, rest, view, *target);
      Copy(*target, picture);
      glClear(GL_DEPTH_BUFFER_BIT);
      target = &picture;
      rest.first = shade.quad;
      rest.count = call.count - rest.count;
    }
    PaintCall(batch, rest, view, *target);
  }
}

void Painter::Sweep(const SweepProgram& program, const Target& from, const Target& to, Vec3 step) {
  glUseProgram(program.handle);
  glBindFramebuffer(GL_FRAMEBUFFER, to.frame);
  glViewport(0, 0, to.width, to.height);
  glBindTexture(GL_TEXTURE_2D, from.color);
  glUniform4f(program.step, step.x, step.y, step.z, 0);
  glDrawArrays(GL_TRIANGLES, 0, 3);
}

void Painter::Bloom(const Target& target, float strength) {
  Fit(small, target.width / 4, target.height / 4, false);
  Fit(smaller, target.width / 4, target.height / 4, false);
  glBindVertexArray(empty);
  glDisable(GL_BLEND);
  glDisable(GL_DEPTH_TEST);
  Sweep(takeBright, target, small, {1.f / target.width, 1.f / target.height, 0});
  for (const float reach : {1.f, 2.2f}) {
    Sweep(smear, small, smaller, {reach / small.width, 0, 0});
    Sweep(smear, smaller, small, {0, reach / small.height, 0});
  }
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE_MINUS_DST_COLOR, GL_ONE);
  Sweep(addLight, small, target, {0, 0, strength});
}

bool Painter::Paint(const Stage& stage, int width, int height, bool whole) {
  waits = whole;
  Fit(picture, width, height, true);
  Upload(stage.batch);
  shade = isSoftware ? FindShade(stage) : Shade{};
  if (shade.view) Fit(shaded, width / 2, height / 2, true);
  Target* shown = shade.view ? &shaded : &picture;
  bool first = true;
  for (const Stage::View& view : stage.Views()) {
    const bool aside = !view.into.Empty();
    Target* target = shown;
    if (aside) {
      target = &asides[view.into.Text()];
      Fit(*target, int(view.intoSize.x), int(view.intoSize.y), true);
      Texture& texture = *Pictures::Find(view.into).texture;
      texture.handle = target->color;
      texture.camera = true;
    }
    glEnable(GL_SCISSOR_TEST);
    Aim(*target, view);
    glClear(GL_DEPTH_BUFFER_BIT);
    if (aside || first || view.clears) {
      const Color& color = view.background;
      glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
      glClear(GL_COLOR_BUFFER_BIT);
    }
    first &= aside;
    PaintView(stage.batch, view, target, 0, view.bloomPast);
    if (view.bloom > 0) {
      glDisable(GL_SCISSOR_TEST);
      Bloom(*target, view.bloom);
      glEnable(GL_SCISSOR_TEST);
    }
    PaintView(stage.batch, view, target, view.bloomPast, 64);
    glDisable(GL_SCISSOR_TEST);
    if (!aside) shown = target;
  }
  return missing.empty();
}

void Painter::Show(int left, int bottom, int windowWidth, int windowHeight) {
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glViewport(0, 0, windowWidth, windowHeight);
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, picture.frame);
  glBlitFramebuffer(0, 0, picture.width, picture.height, left, bottom, left + picture.width,
                    bottom + picture.height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

std::vector<uint8_t> Painter::PixelsOf(const std::string& view, int& width, int& height) {
  const auto found = asides.find(view);
  if (found == asides.end()) return {};
  width = found->second.width, height = found->second.height;
  return Read(found->second);
}

std::vector<uint8_t> Painter::Read(const Target& target) {
  const int width = target.width, height = target.height;
  std::vector<uint8_t> read(size_t(width) * height * 4), rows(size_t(width) * height * 3);
  glBindFramebuffer(GL_FRAMEBUFFER, target.frame);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, read.data());
  for (int row = 0; row < height; ++row) {
    const uint8_t* from = &read[size_t(height - 1 - row) * width * 4];
    uint8_t* to = &rows[size_t(row) * width * 3];
    for (int x = 0; x < width; ++x) std::memcpy(to + x * 3, from + x * 4, 3);
  }
  return rows;
}

}  // namespace engine

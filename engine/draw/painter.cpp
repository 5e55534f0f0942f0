/*
 * Paints a stage's batch with OpenGL ES into off-screen targets, then copies the finished picture
 * to the window. Paint uploads the vertices once and goes through the views; PaintView picks the
 * calls of a view, PaintCall splits a call into draws, and Use sets the shader's state for each
 * draw. Bloom runs between two ranges of sorting layers, so the upper range stays free of it. On a
 * software renderer, what lies behind a dark quad that fills the view is painted at half size to
 * save time; `shade` carries that quad from Paint to PaintView. Show needs a Paint before it.
 */
#include "engine/draw/painter.h"

#include <GLES3/gl3.h>

#include <ranges>

#include "engine/object/game.h"
#include "engine/value/log.h"

namespace engine {

namespace {

struct QuadNeeds {
  int needs = 0;
  float area = 1;  // in pixels of the screen

  // `texels`: of the whole texture; `pixels`: in a unit of the world.
  QuadNeeds(const Vertex* quad, Vec2 texels, Vec2 pixels) {
    // One corner with any of the first three effects is enough; the fourth does not ask for the
    // tinting variant.
    for (const Vertex* corner = quad; corner < quad + 4; ++corner) {
      const float* effects = corner->effects;
      if (effects[0] != 0 || effects[1] != 0 || effects[2] != 0) needs |= kTint;
    }
    // The two sides that meet at the first corner stand for the whole quad. A side 100 pixels long
    // that holds 200 texels is past 125, so it needs the smaller copies; the product of both
    // lengths is the area.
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
    // A large quad starts a new run whenever its needs differ, even if it needs less; a small one
    // joins a run that already covers it. Small quads needing nothing, tint, nothing make two
    // runs: one quad without tint, then two with it.
    if (isLarge ? quad.needs == needs : (quad.needs & ~needs) == 0) continue;
    if (i > first) draw(needs, first, i - first);
    // A small quad adds to the needs of the run before, so that later small ones do not split it
    // again.
    needs = isLarge ? quad.needs : quad.needs | needs;
    first = i;
  }
  // The last run has no successor to trigger it, so it is drawn here.
  draw(needs, first, call.first + call.count - first);
}

// Lets through the pixels whose middles lie in a part of the world. The view shows `visible` in `area`.
void ScissorTo(const Rect& part, const Rect& visible, const Rect& area, Vec2 pixels) {
  // Gives the first pixel whose middle is at or past the edge: 10.5 gives 10, 10.6 gives 11. Both
  // ends round alike, so parts that touch neither overlap nor leave a gap.
  const auto pixel = [](float edge) { return static_cast<int>(std::ceil(edge - 0.5f)); };
  const Vec2 from = (part.Min() - visible.Min()) * pixels, past = (part.Max() - visible.Min()) * pixels;
  const int left = pixel(area.x + std::max(from.x, 0.f)), bottom = pixel(area.y + std::max(from.y, 0.f)),
            right = pixel(area.x + std::min(past.x, area.width)),
            top = pixel(area.y + std::min(past.y, area.height));
  // A part outside the view would give a negative size, which glScissor refuses, leaving the old
  // scissor in force.
  glScissor(left, bottom, std::max(right - left, 0), std::max(top - bottom, 0));
}

// Vertices 0, 1 and 2 get uv (0, 0), (2, 0) and (0, 2): one triangle that covers the whole target
// and needs no vertex buffer.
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
// Four reads, one source pixel off the middle to each corner. In a target a quarter as wide and
// high, linear filtering makes each the mean of 2 by 2 pixels, so together they cover the 4 by 4
// block. A sample whose strongest channel is 0.55 or less adds nothing.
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
// The weights, with the outer three counted twice, add up to 1, so smearing keeps the brightness.
// The offsets lie between pixels, so that one filtered read takes in two of them.
const char* const kSmear = R"(
void main() {
  vec3 c = texture(Pixels, uv).rgb * 0.1964826;
  c += (texture(Pixels, uv + Step.xy * 1.4117647).rgb + texture(Pixels, uv - Step.xy * 1.4117647).rgb) * 0.2969069;
  c += (texture(Pixels, uv + Step.xy * 3.2941176).rgb + texture(Pixels, uv - Step.xy * 3.2941176).rgb) * 0.0944704;
  c += (texture(Pixels, uv + Step.xy * 5.1764706).rgb + texture(Pixels, uv - Step.xy * 5.1764706).rgb) * 0.0103814;
  painted = vec4(c, 1.0);
}
)";
// Alpha 0 leaves the target's alpha as it was under the blending that Bloom sets.
const char* const kAddLight = R"(
void main() { painted = vec4(texture(Pixels, uv).rgb * Step.z, 0.0); }
)";

}  // namespace

// --- Targets ---

void Painter::Drop(Target& target) {
  if (target.frame) glDeleteFramebuffers(1, &target.frame);
  if (target.color) glDeleteTextures(1, &target.color);
  if (target.depth) glDeleteRenderbuffers(1, &target.depth);
  // Also resets the size to zero, so that the next Fit builds the target anew.
  target = {};
}

void Painter::Fit(Target& target, int width, int height, bool deep) {
  // The usual case, each frame. `deep` is not compared, so a target must be fitted with the same
  // value every time. A change of size loses the contents.
  if (target.width == width && target.height == height) return;
  Drop(target);
  target.width = width;
  target.height = height;
  glGenFramebuffers(1, &target.frame);
  glBindFramebuffer(GL_FRAMEBUFFER, target.frame);
  glGenTextures(1, &target.color);
  glBindTexture(GL_TEXTURE_2D, target.color);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  // The default filter expects mipmaps, and without them the texture would not be complete.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  // Smearing reads past the edges; repeating would bring in light from the opposite side.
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
  // Bound where a call or a sampler property has no texture: it reads as 1 in every channel.
  glGenTextures(1, &white);
  glBindTexture(GL_TEXTURE_2D, white);
  const uint32_t pixel = ~0u;
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
  // `Pixels` is not set, so it stays at texture unit 0. Code that uses another unit must therefore
  // switch back to 0.
  const auto sweep = [](const char* code) {
    const GLuint handle = LinkProgram(kSweepVertex, std::string(kSweepHead) + code, "bloom");
    return SweepProgram{handle, glGetUniformLocation(handle, "Step")};
  };
  takeBright = sweep(kTakeBright), smear = sweep(kSmear), addLight = sweep(kAddLight);
  for (unsigned* buffer : {&vertices, &quads, &triangles}) glGenBuffers(1, buffer);
  // Has no attributes: for the sweeps, which make their corners from the vertex number.
  glGenVertexArrays(1, &empty);
  glGenVertexArrays(1, &layout);
  glBindVertexArray(layout);
  // The attributes remember the buffer bound while they are described, so this comes before them.
  // Upload can then refill the same buffer without describing it again.
  glBindBuffer(GL_ARRAY_BUFFER, vertices);
  const auto part = [](int place, int count, GLenum type, GLboolean share, size_t offset) {
    glEnableVertexAttribArray(place);
    glVertexAttribPointer(place, count, type, share, sizeof(Vertex), reinterpret_cast<const void*>(offset));
  };
  part(0, 3, GL_FLOAT, GL_FALSE, offsetof(Vertex, x));
  part(1, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, u));
  // Bytes from 0 to 255 reach the shader as 0 to 1.
  part(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(Vertex, color));
  part(3, 4, GL_FLOAT, GL_FALSE, offsetof(Vertex, effects));
}

Painter::~Painter() = default;  // all goes with its context

void Painter::Upload(const Batch& batch) {
  // The index buffer's binding belongs to the vertex array, so the array is bound before any index
  // buffer.
  glBindVertexArray(layout);
  glBindBuffer(GL_ARRAY_BUFFER, vertices);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(sizeof(Vertex)) * batch.VertexCount(), batch.Vertices(),
               GL_STREAM_DRAW);
  // Rounded up to whole quads: 5 vertices need 2.
  const int needed = (batch.VertexCount() + 3) / 4;
  if (needed > quadCount) {
    // Quad indices follow one pattern whatever the batch holds, so they are rebuilt only when too
    // few, and at least doubled to make that rare. The pattern counts vertices in fours from the
    // start of the buffer, so quads must begin at multiples of four.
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
    // The first that has the name wins: the drawing state, then the globals, then the shader's
    // defaults. If none has it, the value is zero and the texture white.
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
        glBindTexture(GL_TEXTURE_2D, value->texture ? uploads.HandleOf(*value->texture) : white);
        // PaintCall binds the call's own picture next and expects unit 0.
        glActiveTexture(GL_TEXTURE0);
        break;
    }
  }
  if (state.blend == Blend::Opaque) {
    glDisable(GL_BLEND);
  } else {
    glEnable(GL_BLEND);
    // GL_ONE because colors arrive already multiplied by their alpha. Normal and Add share this
    // function; the `adds` uniform tells them apart in the shader.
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
  // A level lower edge and an upright left one rule out turned quads; then the first corner and
  // the opposite one are enough to compare.
  return view.flat && quad[1].y == quad->y && quad[3].x == quad->x && quad->x <= view.visible.x + kHair &&
         quad->y <= view.visible.y + kHair && opposite->x >= most.x - kHair && opposite->y >= most.y - kHair;
}

static bool IsPlain(const DrawState& state) {
  // With another shader, blending or a clip, corners and color alone would not tell what a quad
  // covers.
  return state.shader.Empty() && state.blend == Blend::Normal && !state.clipped;
}

// Whether a call begins with an opaque picture that fills the view.
bool Painter::HidesAll(const Batch& batch, const Batch::Call& call, const Stage::View& view) const {
  if (!call.quads || !call.texture || !uploads.IsOpaque(*call.texture) || !IsPlain(batch.StateOf(call)))
    return false;
  // Looks at the call's first quad alone: the others are painted over it, so what lies below the
  // call is hidden either way.
  const Vertex* quad = batch.Vertices() + size_t(call.first) * 4;
  return quad->color >> 24 == 255 && quad->effects[3] == 0 && FillsView(quad, view);
}

Painter::Shade Painter::FindShade(const Stage& stage) const {
  constexpr uint32_t kDark = 150;  // of 255: one that fades in counts once it hides the change
  const Batch& batch = stage.batch;
  // Goes from the front backwards, so the shade found is the topmost one and as much as possible
  // lies behind it.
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
      // An opaque picture with no shade in front of it would be seen at half size, so there is
      // nothing to save. Quads of the same call are tried first, since they may lie over it.
      if (call.count > 0 && HidesAll(batch, call, view)) return {};
    }
  }
  return {};
}

void Painter::Copy(const Target& from, const Target& to) {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, from.frame);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to.frame);
  // The scissor cuts a blit too, so it is opened to the whole target. Callers that go on painting
  // a view must Aim again.
  glScissor(0, 0, to.width, to.height);
  // Equal sizes are copied exactly; a half-size target is smoothed as it grows. Depth is not
  // copied.
  glBlitFramebuffer(0, 0, from.width, from.height, 0, 0, to.width, to.height, GL_COLOR_BUFFER_BIT,
                    from.width == to.width ? GL_NEAREST : GL_LINEAR);
}

// Draws into the view's part of the target from here on, which is returned in pixels.
Rect Painter::Aim(const Target& target, const Stage::View& view) {
  // The view's area is in shares of the target: a width of 0.5 on 1280 pixels gives 640.
  const Rect area{view.area.x * target.width, view.area.y * target.height, view.area.width * target.width,
                  view.area.height * target.height};
  glBindFramebuffer(GL_FRAMEBUFFER, target.frame);
  glViewport(int(area.x), int(area.y), int(area.width), int(area.height));
  // The viewport does not limit glClear, the scissor does.
  glScissor(int(area.x), int(area.y), int(area.width), int(area.height));
  return area;
}

void Painter::PaintCall(const Batch& batch, const Batch::Call& call, const Stage::View& view,
                        const Target& target) {
  const DrawState& state = batch.StateOf(call);
  const unsigned texture = call.texture ? uploads.ShownHandleOf(*call.texture) : white;
  // Without a handle there is no picture to show yet, so the call is left out.
  if (!texture) return;
  const MaskArea& clip = state.clip;
  // A plain rectangle seen flat can be cut by the scissor, which spares the shader variant that
  // clips.
  const bool isHard = view.flat && clip.softness == Vec2() && clip.corner == 0;
  const int clips = state.clipped && !isHard ? kClip : 0, most = kTint | kSmaller | clips;
  // A shader cannot read the target it is painting into, so it gets a copy of what is there so
  // far. This comes before Aim, because copying changes the framebuffers and the scissor.
  if (programs.Of(state.shader, most).looksBehind) {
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
    Use(programs.Of(state.shader, needs), state, call, view, target);
    glBindTexture(GL_TEXTURE_2D, texture);
    if (call.texture && Uploads::HasSmallerCopy(*call.texture)) {
      // The filter belongs to the texture, not to the draw, so it is set again each time: the draw
      // before may have left the other one.
      glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                      needs & kSmaller ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    }
    const int indices = call.quads ? 6 : 1;
    // The offset is in bytes: quad 10 starts at 10 * 6 * 4 = 240.
    glDrawElements(GL_TRIANGLES, count * indices, GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(size_t(first) * indices * 4));
  };
  // Narrows the scissor that Aim has just set to the view; the next call's Aim widens it again.
  if (state.clipped && isHard) ScissorTo(clip.area, view.visible, area, pixels);
  // Needs are measured from x and y alone, which fits flat views only. Other calls get every
  // feature at once, as do those with their own shader.
  if (call.quads && view.flat && state.shader.Empty()) {
    DrawByNeeds(batch.Vertices(), call, pixels,
                [&](int needs, int first, int count) { draw(needs | clips, first, count); });
  } else {
    draw(most, call.first, call.count);
  }
}

// The calls of these sorting layers. From the shade on the target is the picture.
void Painter::PaintView(const Batch& batch, const Stage::View& view, Target*& target, int from, int past) {
  // Bloom leaves the empty vertex array bound.
  glBindVertexArray(layout);
  const auto shows = [&](const Batch::Call& call) {
    return (view.layers >> call.layer & 1) && call.layer >= from && call.layer < past && call.count > 0;
  };
  // Ends up at the last call that hides everything, since later finds overwrite earlier ones. The
  // address comparison below relies on the calls lying in one array in painting order.
  const Batch::Call* lowest = batch.Calls().data();
  for (const Batch::Call& call : batch.Calls()) {
    if (shows(call) && HidesAll(batch, call, view)) lowest = &call;
  }
  for (const Batch::Call& call : batch.Calls()) {
    if (!shows(call)) continue;
    if (&call < lowest) {  // below a dialog that fills the screen; its page must be there when that closes
      if (call.texture) uploads.ShownHandleOf(*call.texture);
      continue;
    }
    Batch::Call rest = call;
    // Splits the call at the shade. With first 20, count 10 and the shade at quad 25, quads 20 to
    // 24 go to the half-size target, and 25 to 29 to the full picture after the copy.
    if (&view == shade.view && &call == shade.call) {
      rest.count = shade.quad - call.first;
      PaintCall(batch, rest, view, *target);
      Copy(*target, picture);
      // The copy brings no depth, so old values must go. The scissor is still open to the whole
      // picture here.
      glClear(GL_DEPTH_BUFFER_BIT);
      // Changes the caller's pointer too, so that later layers land in the full picture.
      target = &picture;
      rest.first = shade.quad;
      rest.count = call.count - rest.count;
    }
    PaintCall(batch, rest, view, *target);
  }
}

// Covers the whole target. The caller sets the blending, turns off the scissor and binds the empty
// vertex array.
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
  // Two rounds, the second reaching 2.2 times as far. Each goes across into `smaller` and up back
  // into `small`, so no pass reads what it writes and the result ends in `small`.
  for (const float reach : {1.f, 2.2f}) {
    Sweep(smear, small, smaller, {reach / small.width, 0, 0});
    Sweep(smear, smaller, small, {0, reach / small.height, 0});
  }
  glEnable(GL_BLEND);
  // Light is added in proportion to what is missing to 1: light 0.5 on 0.8 gives 0.8 + 0.5 * 0.2 =
  // 0.9.
  glBlendFunc(GL_ONE_MINUS_DST_COLOR, GL_ONE);
  Sweep(addLight, small, target, {0, 0, strength});
}

bool Painter::Paint(const Stage& stage, int width, int height, bool whole) {
  uploads.waits = whole;
  Fit(picture, width, height, true);
  Upload(stage.batch);
  // Holds pointers into this stage's views and calls, so it is found anew for each Paint.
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
      // Set every time, because Fit makes a new texture when the size changes.
      texture.handle = target->color;
      texture.camera = true;
    }
    glEnable(GL_SCISSOR_TEST);
    Aim(*target, view);
    // Clears just the view's part, as Aim has set the scissor, so that depth from an earlier view
    // hides nothing in this one.
    glClear(GL_DEPTH_BUFFER_BIT);
    if (aside || first || view.clears) {
      const Color& color = view.background;
      // Multiplied by alpha like the painted colors: red 1 at alpha 0.5 is stored as 0.5.
      glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
      glClear(GL_COLOR_BUFFER_BIT);
    }
    // Views into textures do not count: the first one for the screen still clears its background.
    first &= aside;
    PaintView(stage.batch, view, target, 0, view.bloomPast);
    if (view.bloom > 0) {
      // The sweeps fill whole targets of another size, which the view's scissor would cut.
      glDisable(GL_SCISSOR_TEST);
      Bloom(*target, view.bloom);
      glEnable(GL_SCISSOR_TEST);
    }
    PaintView(stage.batch, view, target, view.bloomPast, 64);
    glDisable(GL_SCISSOR_TEST);
    // If the shade came up in this view, later views go on in the full picture.
    if (!aside) shown = target;
  }
  return !uploads.LacksAny();
}

void Painter::Show(int left, int bottom, int windowWidth, int windowHeight) {
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glViewport(0, 0, windowWidth, windowHeight);
  // Black remains around the picture where the window is larger.
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  // Changes the reading side only; the window stays the one drawn to. The copy is pixel for pixel,
  // without scaling.
  glBindFramebuffer(GL_READ_FRAMEBUFFER, picture.frame);
  glBlitFramebuffer(0, 0, picture.width, picture.height, left, bottom, left + picture.width,
                    bottom + picture.height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

std::vector<uint8_t> Painter::PixelsOf(const std::string& view, int& width, int& height) {
  const auto found = asides.find(view);
  // For an unknown name the result is empty, and `width` and `height` stay as they were.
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
    // OpenGL gives the bottom row first, the result starts at the top: of 3 rows, row 0 comes from
    // row 2. Alpha is dropped, leaving 3 bytes a pixel.
    const uint8_t* from = &read[size_t(height - 1 - row) * width * 4];
    uint8_t* to = &rows[size_t(row) * width * 3];
    for (int x = 0; x < width; ++x) std::memcpy(to + x * 3, from + x * 4, 3);
  }
  return rows;
}

}  // namespace engine

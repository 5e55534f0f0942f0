/*
 * Keeps the GLSL of the built-in shaders and hands out one by name. A fragment program is joined
 * from kShaderHead, the code of one row of kShaders, and kShaderEnd: the head declares inputs and
 * helpers, the row defines Shade, and main at the end calls it, clips the result and multiplies it
 * by alpha. The head has no #version line, so that line and the switches TINTS and CLIPS must
 * stand before it. FindShader turns the table into a map at its first call.
 */
#include "engine/draw/shaders.h"

namespace engine {

// The #version line follows the opening quote directly because GLSL ES accepts it only as the
// first line. world leaves before View is applied, so clipping and pinching measure in the world,
// wherever the camera is.
const char* const kVertexShader = R"(#version 300 es
layout(location = 0) in vec3 place;
layout(location = 1) in vec2 givenUv;
layout(location = 2) in vec4 givenColor;
layout(location = 3) in vec4 givenEffects;
uniform mat4 View;
out vec2 vertexUv;
out vec4 vertexColor;
out vec4 vertexEffects;
out vec2 world;
void main() {
  vertexUv = givenUv;
  vertexColor = givenColor;
  vertexEffects = givenEffects;
  world = place.xy;
  gl_Position = View * vec4(place, 1.0);
}
)";

// Colors are not multiplied by alpha, except in the texture itself and what goes out.
const char* const kShaderHead = R"(
precision highp float;
in vec2 vertexUv;
in vec4 vertexColor;
in vec4 vertexEffects;
in vec2 world;
out vec4 painted;
uniform sampler2D Pixels;
uniform sampler2D Backdrop;   // what lies below, once a shader asks for it
uniform vec4 Region;          // the picture in its texture: left, top, width, height
uniform vec2 PixelSize;       // of the texture
uniform vec2 ScreenSize;
uniform vec4 ClipArea;
uniform vec3 ClipEdge;
uniform float Adds;           // 1: adds its light
uniform float _Time;          // seconds since the scene came
float adds;

vec4 Picture(vec2 uv) {
  if (uv.x < -0.5) return vec4(1.0);
  vec4 seen = texture(Pixels, uv);
  return vec4(seen.rgb / max(seen.a, 0.004), seen.a);
}
vec2 InPicture(vec2 uv) { return (uv - Region.xy) / Region.zw; }         // 0 to 1, downwards
vec4 PictureAt(vec2 share) {                                            // nothing beyond its edges
  vec2 inside = step(vec2(0.0), share) * step(share, vec2(1.0));
  return Picture(Region.xy + clamp(share, 0.0, 1.0) * Region.zw) * vec4(1.0, 1.0, 1.0, inside.x * inside.y);
}
vec4 PictureAround(vec2 share) { return Picture(Region.xy + fract(share) * Region.zw); }  // again and again
vec3 Behind(vec2 shift) { return texture(Backdrop, gl_FragCoord.xy / ScreenSize + shift).rgb; }

float Luma(vec3 c) { return dot(c, vec3(0.299, 0.587, 0.114)); }
float Hash(vec2 p) { return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453); }
float Noise(vec2 p) {
  vec2 cell = floor(p), f = fract(p);
  f = f * f * (3.0 - 2.0 * f);
  return mix(mix(Hash(cell), Hash(cell + vec2(1, 0)), f.x),
             mix(Hash(cell + vec2(0, 1)), Hash(cell + vec2(1, 1)), f.x), f.y);
}

// Flash, grey, freeze, glow: what every drawer can do.
vec4 Affected(vec4 color, vec4 effects) {
#ifdef TINTS
  // Grey goes from slate to silver: flat grey looks dirty between blues, and greyed gold nearly white.
  vec3 grey = mix(vec3(0.01, 0.02, 0.07), vec3(0.72, 0.75, 0.88), Luma(color.rgb));
  color.rgb = mix(color.rgb, grey, effects.y);
  vec3 ice = mix(vec3(0.10, 0.32, 0.62), vec3(0.86, 0.98, 1.0), smoothstep(0.0, 0.9, Luma(color.rgb)));
  color.rgb = mix(color.rgb, ice, effects.z);
  color.rgb = mix(color.rgb, vec3(1.0), effects.x);
#endif
  adds = max(adds, effects.w);
  return color;
}
)";

// adds is set before Shade because Affected raises it to the vertex's glow; set afterwards, it
// would lose that. Opaque white goes out with alpha 1 when adds is 0, and with 0.35 when it is 1.
// In the clipping, inside is the distance to the nearer edge on each axis: 0.1 within an edge that
// is 0.2 soft leaves half the alpha. The 1e-4 keeps a hard edge from dividing by zero.
const char* const kShaderEnd = R"(
void main() {
  adds = Adds;
  vec4 color = Shade(vertexUv, vertexColor, vertexEffects);
#ifdef CLIPS  // the distance to a rectangle with round corners
  vec2 extent = ClipArea.zw * 0.5;
  vec2 from = abs(world - ClipArea.xy - extent);
  vec2 inside = extent - from;
  vec2 soft = clamp(inside / max(ClipEdge.xy, vec2(1e-4)), 0.0, 1.0) * step(vec2(0.0), inside);
  float corner = ClipEdge.z - length(max(from - extent + ClipEdge.z, 0.0));
  color.a *= soft.x * soft.y * (ClipEdge.z > 0.0 ? clamp(corner * 100.0 + 0.5, 0.0, 1.0) : 1.0);
#endif
  // Light also covers a little: a crowd of explosions keeps its colors, where plain sums end in white.
  float covers = mix(1.0, 0.35 * dot(color.rgb, vec3(1.0 / 3.0)), adds);
  painted = vec4(color.rgb * color.a, color.a * covers);
}
)";

namespace {

// defaults is a function, not a value, so no properties are built before FindShader first runs.
struct Shader {
  // The map's keys point at this text, so it must outlive them. Of two rows with the same name the
  // later would win.
  const char* name;
  MaterialProperties (*defaults)();
  // Must define vec4 Shade(vec2, vec4, vec4) and return a color not yet multiplied by alpha, since
  // kShaderEnd does that.
  const char* code;
};

template <class... Entries>
MaterialProperties With(Entries... entries) {
  MaterialProperties made;
  (made.Set(entries.first, entries.second), ...);
  return made;
}
// The type of the value becomes the type of the property: 1.f makes a float, where a bare 1 would
// make an int.
template <class T>
std::pair<Name, T> P(const char* name, T value) {
  return {Name(name), value};
}

// Where a row calls Affected decides what flash, grey and freeze reach. Called last, they change
// the whole result; called first, what is added later, such as an outline or a burning edge, keeps
// its own color.
const Shader kShaders[] = {
    {"standard", [] { return MaterialProperties(); }, R"(
vec4 Shade(vec2 uv, vec4 color, vec4 effects) { return Affected(Picture(uv) * color, effects); }
)"},
    // What lies behind a battle: all of it is multiplied by one global color, whose alpha is the contrast
    // (0.5 leaves it), and another is added.
    {"background",
     [] {
       // These defaults leave the picture as it is. Contrast stretches colors around 0.5 before
       // the global colors come in: with a fill alpha of 1 the factor is 2, and 0.6 becomes 0.7.
       return With(P("_Contrast", 1.f), P("_GFillColor", Color{1, 1, 1, 0.5f}),
                   P("_GAddColor", Color{0, 0, 0, 1}));
     },
     R"(
uniform float _Contrast;
uniform vec4 _GFillColor, _GAddColor;
vec4 Shade(vec2 uv, vec4 color, vec4 effects) {
  vec4 c = Picture(uv) * color;
  c.rgb = (c.rgb - 0.5) * _Contrast * _GFillColor.a * 2.0 + 0.5;
  c.rgb = c.rgb * _GFillColor.rgb + _GAddColor.rgb * _GAddColor.a;
  return Affected(clamp(c, 0.0, 1.0), effects);
}
)"},
    // _HueShift in turns.
    {"hue",
     [] {
       // The hue is turned around the grey axis, whose three parts are 0.57735, so greys stay put;
       // a third of a turn makes red green. Turning can leave the range 0 to 1, hence the clamp.
       return With(P("_HueShift", 0.f), P("_Saturation", 1.f), P("_Brightness", 1.f), P("_Contrast", 1.f));
     },
     R"(
uniform float _HueShift, _Saturation, _Brightness, _Contrast;
vec4 Shade(vec2 uv, vec4 color, vec4 effects) {
  vec4 c = Picture(uv) * color;
  float turn = _HueShift * 6.2831853;
  vec3 axis = vec3(0.57735);
  c.rgb = c.rgb * cos(turn) + cross(axis, c.rgb) * sin(turn) + axis * dot(axis, c.rgb) * (1.0 - cos(turn));
  c.rgb = mix(vec3(Luma(c.rgb)), c.rgb, _Saturation) * _Brightness;
  c.rgb = (c.rgb - 0.5) * _Contrast + 0.5;
  return Affected(clamp(c, 0.0, 1.0), effects);
}
)"},
    {"grey", [] { return With(P("_EffectAmount", 1.f)); }, R"(
uniform float _EffectAmount;
vec4 Shade(vec2 uv, vec4 color, vec4 effects) {
  effects.y = max(effects.y, _EffectAmount);
  return Affected(Picture(uv) * color, effects);
}
)"},
    // For bodies whose colors code changes: _Black is what black becomes, _FillColor covers it by its alpha,
    // _AdditiveColor is added. _GrayPhase, _Freeze and _Alpha run from 0 to 1.
    {"tint",
     [] {
       // _Black is added by how dark the texture itself is, before any tint: black gets all of it,
       // white none. The fill comes after and covers that too. For grey and freeze the stronger of
       // vertex and material counts, and both need TINTS.
       return With(P("_Color", Color{1, 1, 1, 1}), P("_Black", Color{0, 0, 0, 1}),
                   P("_FillColor", Color{1, 1, 1, 0}), P("_AdditiveColor", Color{0, 0, 0, 1}),
                   P("_GrayPhase", 0.f), P("_Freeze", 0.f), P("_Alpha", 1.f));
     },
     R"(
uniform vec4 _Color, _Black, _FillColor, _AdditiveColor;
uniform float _GrayPhase, _Freeze, _Alpha;
vec4 Shade(vec2 uv, vec4 color, vec4 effects) {
  vec4 seen = Picture(uv);
  vec4 c = seen * color * _Color;
  c.rgb += (1.0 - seen.rgb) * _Black.rgb + _AdditiveColor.rgb * _AdditiveColor.a;
  c = vec4(mix(c.rgb, _FillColor.rgb, _FillColor.a), c.a * _Alpha);
  return Affected(clamp(c, 0.0, 1.0), max(effects, vec4(0.0, _GrayPhase, _Freeze, 0.0)));
}
)"},
    // An upright picture that is fixed at its rim and drawn towards a point of the world. _DistortPosDistStr
    // is that point, how far the pull reaches, and its strength: below 0 it pulls, above 0 it pushes.
    {"pinch",
     [] {
       // perUnit turns a distance in the world into a share of the picture; its derivatives are
       // why the picture must be upright. loose falls to 0 half a picture from the middle, which
       // holds the rim. The reach must stay above 0, as smoothstep needs two different edges.
       return With(P("_DistortPosDistStr", Vec4{0, 0, 4, 0}));
     },
     R"(
uniform vec4 _DistortPosDistStr;
vec4 Shade(vec2 uv, vec4 color, vec4 effects) {
  vec2 share = InPicture(uv), away = world - _DistortPosDistStr.xy;
  vec2 perUnit = vec2(dFdx(share.x) / dFdx(world.x), dFdy(share.y) / dFdy(world.y));
  float near = 1.0 - smoothstep(0.0, _DistortPosDistStr.z, length(away));
  float loose = 1.0 - smoothstep(0.0, 0.5, length(share - 0.5));
  return Affected(PictureAt(share - away * perUnit * _DistortPosDistStr.w * near * loose) * color, effects);
}
)"},
    // Shows the texture _MainTexture in the shape of the picture.
    {"texture", [] { return MaterialProperties(); }, R"(
uniform sampler2D _MainTexture;
vec4 Shade(vec2 uv, vec4 color, vec4 effects) {
  vec4 seen = texture(_MainTexture, InPicture(uv));
  return Affected(vec4(seen.rgb / max(seen.a, 0.004), seen.a * Picture(uv).a) * color, effects);
}
)"},
    // _OutlineWidth in interface units of the picture's own size; the picture needs that much empty edge.
    {"outline",
     [] {
       // Takes the highest alpha of 12 places on a circle, 30 degrees apart; a width of 2 looks 3
       // texture pixels away. PictureAt keeps neighbors in the texture out of it. The outline lies
       // under the picture: where that has alpha 0.5, a full outline supplies the other half.
       return With(P("_OutlineColor", Color{1, 1, 1, 1}), P("_OutlineWidth", 2.f));
     },
     R"(
uniform vec4 _OutlineColor;
uniform float _OutlineWidth;
vec4 Shade(vec2 uv, vec4 color, vec4 effects) {
  vec4 c = Affected(Picture(uv) * color, effects);
  float around = 0.0;
  for (int i = 0; i < 12; ++i) {
    float turn = float(i) * 0.5235988;
    vec2 shift = vec2(cos(turn), sin(turn)) * _OutlineWidth * 1.5 * PixelSize;
    around = max(around, PictureAt(InPicture(uv + shift)).a);
  }
  float edge = around * _OutlineColor.a * color.a;
  float a = c.a + edge * (1.0 - c.a);
  return vec4((c.rgb * c.a + _OutlineColor.rgb * edge * (1.0 - c.a)) / max(a, 0.004), a);
}
)"},
    // _ScrollSpeed and _SpeedY in pictures a second, _MainTex_ST: how often it repeats, and its shift.
    {"scroll",
     [] {
       // The time is subtracted, so positive speeds move the picture right and down; at 0.25 it is
       // back after 4 seconds. PictureAround wraps within Region, so a picture that shares its
       // texture can repeat too.
       return With(P("_ScrollSpeed", Vec2{0, 0}), P("_SpeedY", 0.f), P("_MainTex_ST", Vec4{1, 1, 0, 0}));
     },
     R"(
uniform vec4 _ScrollSpeed, _MainTex_ST;
uniform float _SpeedY;
vec4 Shade(vec2 uv, vec4 color, vec4 effects) {
  vec2 share = InPicture(uv) * _MainTex_ST.xy + _MainTex_ST.zw - (_ScrollSpeed.xy + vec2(0.0, _SpeedY)) * _Time;
  return Affected(PictureAround(share) * color, effects);
}
)"},
    // _Level 0 is whole, 1 is gone.
    {"dissolve",
     [] {
       // Grain runs from 0 to 1, and what lies below the level goes first. With a width of 0.08,
       // level 0.5 removes grain below about 0.5, and at level 1 left is at most -0.04, past the
       // end of the fade. Level 0 is a case of its own, without edge color.
       return With(P("_Level", 0.f), P("_EdgeColor", Color::Hex(0xFF8A3C)), P("_EdgeWidth", 0.08f),
                   P("_Grain", 9.f));
     },
     R"(
uniform float _Level, _EdgeWidth, _Grain;
uniform vec4 _EdgeColor;
vec4 Shade(vec2 uv, vec4 color, vec4 effects) {
  vec4 c = Affected(Picture(uv) * color, effects);
  vec2 at = InPicture(uv) * _Grain;
  float grain = Noise(at) * 0.65 + Noise(at * 2.7 + 5.0) * 0.35;
  float left = grain - _Level * (1.0 + _EdgeWidth) + _EdgeWidth * 0.5;
  float edge = 1.0 - smoothstep(0.0, _EdgeWidth, left);
  c.rgb = mix(c.rgb, _EdgeColor.rgb * (1.0 + edge), step(0.001, _Level) * edge);
  c.a *= _Level <= 0.0 ? 1.0 : smoothstep(-0.01, 0.01, left);
  return c;
}
)"},
    // Bends what lies below. The picture's red and green say where to, its alpha how much; plain white areas
    // bulge around their middle. _DistortPosDistStr pulls towards a point of the screen: x, y, reach,
    // strength.
    {"distort",
     [] {
       // Only the picture's alpha is read; the wave comes from two drifting noises and dies out
       // towards the rim with ring. The point is in shares of the screen, y upwards, and the reach
       // in shares of its width. Halfway to the reach a quarter of the pull is left, and reach 0
       // turns it off. Affected is not called, so the vertex effects do nothing here.
       return With(P("_Amount", 0.03f), P("_BulgeAmount", 0.f), P("_Opacity", 1.f),
                   P("_DistortPosDistStr", Vec4{0, 0, 0, 0}));
     },
     R"(
uniform float _Amount, _BulgeAmount, _Opacity;
uniform vec4 _DistortPosDistStr;
vec4 Shade(vec2 uv, vec4 color, vec4 effects) {
  vec4 map = Picture(uv);
  vec2 share = InPicture(uv) * 2.0 - 1.0;
  float ring = max(0.0, 1.0 - dot(share, share));
  vec2 wave = vec2(Noise(share * 4.0 + _Time * 1.7), Noise(share * 4.0 - _Time * 1.3 + 9.0)) - 0.5;
  vec2 shift = wave * _Amount * ring - share * vec2(1.0, -1.0) * _BulgeAmount * ring * 0.1;
  vec2 here = gl_FragCoord.xy / ScreenSize, to = _DistortPosDistStr.xy - here;
  to.y *= ScreenSize.y / ScreenSize.x;
  float pull = _DistortPosDistStr.z > 0.0 ? max(0.0, 1.0 - length(to) / _DistortPosDistStr.z) : 0.0;
  shift -= to * pull * pull * _DistortPosDistStr.w;
  return vec4(Behind(shift) * mix(vec3(1.0), color.rgb, 0.35), map.a * color.a * _Opacity);
}
)"},
    // _EmissionColor times _Emission is light of its own, on top of the picture.
    {"emission",
     [] {
       // The emission joins after Affected, so grey or freeze does not dull it. kShaderEnd still
       // multiplies it by alpha: transparent parts give no light.
       return With(P("_Color", Color{1, 1, 1, 1}), P("_EmissionColor", Color{1, 1, 1, 1}),
                   P("_Emission", 0.f), P("_ColorMultiplier", 1.f));
     },
     R"(
uniform vec4 _Color, _EmissionColor;
uniform float _Emission, _ColorMultiplier;
vec4 Shade(vec2 uv, vec4 color, vec4 effects) {
  vec4 c = Affected(Picture(uv) * color * _Color, effects);
  c.rgb = c.rgb * _ColorMultiplier + _EmissionColor.rgb * _EmissionColor.a * _Emission;
  return clamp(c, 0.0, 1.0);
}
)"},
    // A band of light that runs across; _Glow lights all of it.
    {"shine",
     [] {
       // at runs from -0.5 to 2.5 while the picture spans 0 to 1.35, so the band starts and ends
       // outside it. With these defaults it crosses for about 1.4 of the 2.4 seconds and then
       // pauses. The period must not be 0.
       return With(P("_ShineColor", Color{1, 1, 1, 0.7f}), P("_ShineWidth", 0.18f), P("_ShinePeriod", 2.4f),
                   P("_Glow", 0.f));
     },
     R"(
uniform vec4 _ShineColor;
uniform float _ShineWidth, _ShinePeriod, _Glow;
vec4 Shade(vec2 uv, vec4 color, vec4 effects) {
  vec4 c = Affected(Picture(uv) * color, effects);
  vec2 share = InPicture(uv);
  float at = fract(_Time / _ShinePeriod) * 3.0 - 0.5;
  float band = 1.0 - smoothstep(0.0, _ShineWidth, abs(share.x + share.y * 0.35 - at));
  c.rgb += _ShineColor.rgb * _ShineColor.a * band + _Glow * (c.rgb * 0.6 + 0.25);
  return clamp(c, 0.0, 1.0);
}
)"},
    {"rainbow", [] { return With(P("_TimeValue", 0.f), P("_Bands", 1.f), P("_Amount", 0.8f)); }, R"(
uniform float _TimeValue, _Bands, _Amount;
vec4 Shade(vec2 uv, vec4 color, vec4 effects) {
  vec4 c = Picture(uv) * color;
  vec2 share = InPicture(uv);
  vec3 bow = 0.55 + 0.45 * cos(6.2831853 * ((share.x + share.y) * _Bands * 0.5 + _TimeValue + vec3(0.0, 0.33, 0.67)));
  c.rgb = mix(c.rgb, bow * (0.4 + Luma(c.rgb)), _Amount);
  return Affected(clamp(c, 0.0, 1.0), effects);
}
)"},
    // Fades in dots that shrink from _DotFade 0 (all there) to 1 (gone).
    {"dots", [] { return With(P("_DotFade", 0.f), P("_Dots", 14.f), P("_SeenAt", 0.f), P("_GoneAt", 1.f)); },
     R"(
uniform float _DotFade, _Dots, _SeenAt, _GoneAt;
vec4 Shade(vec2 uv, vec4 color, vec4 effects) {
  vec4 c = Affected(Picture(uv) * color, effects);
  vec2 share = InPicture(uv);
  float reach = clamp((_DotFade - _SeenAt) / (_GoneAt - _SeenAt) * 2.0 - share.y, 0.0, 1.0) * 0.75;
  float middle = length(fract(share * _Dots) - 0.5);
  c.a *= 1.0 - smoothstep(-0.04, 0.04, reach - middle) * step(0.001, reach);
  return c;
}
)"},
    // Clouds give way around a place of the screen: _HideRange x, y (0 to 1), radius, softness.
    {"cloud",
     [] {
       // Radius 0 means no hole. With radius 0.2 and softness 0.1, clouds are gone within 0.2 of
       // the screen's width, half there at 0.25 and whole from 0.3. Scaling y by the screen's
       // proportions keeps the hole round.
       return With(P("_HideRange", Vec4{0.5f, 0.2f, 0, 0.1f}), P("_ScrollSpeed", Vec2{0, 0}));
     },
     R"(
uniform vec4 _HideRange, _ScrollSpeed;
vec4 Shade(vec2 uv, vec4 color, vec4 effects) {
  vec4 c = Affected(PictureAround(InPicture(uv) - _ScrollSpeed.xy * _Time) * color, effects);
  vec2 to = gl_FragCoord.xy / ScreenSize - _HideRange.xy;
  to.y *= ScreenSize.y / ScreenSize.x;
  c.a *= _HideRange.z <= 0.0 ? 1.0 : smoothstep(_HideRange.z, _HideRange.z + max(_HideRange.w, 0.001), length(to));
  return c;
}
)"},
};

}  // namespace

// Names must match exactly; an unknown one gives null. The pointer stays good until the program
// ends, because the map never changes once built.
const ShaderSource* FindShader(std::string_view name) {
  // A local static is built once, even if several threads make the first call together.
  static const std::map<std::string_view, ShaderSource> sources = [] {
    std::map<std::string_view, ShaderSource> made;
    for (const Shader& shader : kShaders) made[shader.name] = {shader.code, shader.defaults()};
    return made;
  }();
  const auto found = sources.find(name);
  return found == sources.end() ? nullptr : &found->second;
}

}  // namespace engine

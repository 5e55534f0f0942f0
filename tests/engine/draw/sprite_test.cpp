/*
 * Draws sprites on a tiny screen and compares the pixels that come out with colours worked out by
 * hand. `Put` makes a sprite, a tick paints the frame, and `At` or `Quarters` reads it back, so a
 * change shows only after the next tick. Most tests share the picture "four", whose four flat
 * colours tell which part of it has landed where. The later tests turn from shapes to masks,
 * shades, batches, error reports and materials. Where a table of cases is used, each case removes
 * its sprites, so that the next one starts on an empty screen.
 */
#include <filesystem>

#include "engine/draw/properties.h"
#include "engine/tween/tween.h"
#include "tests/engine/draw/stage.h"

using namespace engine;

namespace {

struct SpriteLook : SmallScreen {
  // red green
  // blue  white
  SpriteLook() {
    auto texture = std::make_unique<Texture>(2, 2);
    // Four RGBA pixels, the upper row first: red and green, then blue and white.
    const uint8_t pixels[] = {255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 255, 255, 255, 255};
    texture->Write(0, 0, 2, 2, pixels);
    // Smoothing would mix neighbouring colours, and the samples could no longer be compared
    // exactly.
    texture->smooth = false;
    Pictures::Add("four", std::move(texture));
  }
  // Samples upper left, upper right, lower left and lower right, the order in which the picture's
  // pixels are written. A sprite of size 200 is 2 world units wide, so 0.5 from its middle is the
  // centre of a quarter.
  std::vector<unsigned> Quarters(Vec2 middle = {}) {
    std::vector<unsigned> found;
    for (const Vec2 way : {Vec2{-0.5f, 0.5f}, Vec2{0.5f, 0.5f}, Vec2{-0.5f, -0.5f}, Vec2{0.5f, -0.5f}}) {
      found.push_back(At(middle + way));
    }
    return found;
  }
};

TEST_F(SpriteLook, EachKindShowsItsPartOfThePicture) {
  Sprite& sprite = Put({}, {}, {200, 200});
  sprite.picture.Set(Name("four"));
  // The expected colours are in the order of `Quarters`. An example: a turn by 90 degrees goes
  // counterclockwise, so green moves from the upper right to the upper left, and red from there to
  // the lower left.
  const struct {
    const char* name;
    void (*set)(Sprite&);
    std::vector<unsigned> quarters;
  } cases[] = {
      {"whole", [](Sprite&) {}, {kRed, kGreen, kBlue, kWhite}},
      {"mirrored", [](Sprite& s) { s.flipX = true; }, {kGreen, kRed, kWhite, kBlue}},
      {"upside down", [](Sprite& s) { s.flipY = true; }, {kBlue, kWhite, kRed, kGreen}},
      {"turned", [](Sprite& s) { s.object->SetAngle(90); }, {kGreen, kWhite, kRed, kBlue}},
      {"left half",
       [](Sprite& s) { s.kind = SpriteKind::Horizontal, s.filled = 0.5f; },
       {kRed, kSpace, kBlue, kSpace}},
      {"upper half",
       [](Sprite& s) { s.kind = SpriteKind::Vertical, s.filled = 0.5f, s.fromEnd = true; },
       {kRed, kGreen, kSpace, kSpace}},
      {"first quarter",
       [](Sprite& s) { s.kind = SpriteKind::Radial, s.filled = 0.25f; },
       {kSpace, kGreen, kSpace, kSpace}},
      {"the other way round",
       [](Sprite& s) { s.kind = SpriteKind::Radial, s.filled = 0.5f, s.fromEnd = true; },
       {kRed, kSpace, kBlue, kSpace}},
      {"flash", [](Sprite& s) { s.flash = 1; }, {kWhite, kWhite, kWhite, kWhite}},
      {"grey", [](Sprite& s) { s.grey = 1; }, {0x393D50, 0x6D728B, 0x171A29, 0xB8BFE0}},
      {"tinted",
       [](Sprite& s) {
         // The tint multiplies: red has nothing in the channels that are left and turns black,
         // while white becomes 0x00FFFF.
         s.color = {0, 1, 1};
       },
       {0, kGreen, kBlue, 0x00FFFF}},
      {"adding", [](Sprite& s) { s.glow = 1; }, {0xFF0715, 0x07FF15, 0x0707FF, kWhite}},
      {"inside a mask",
       [](Sprite& s) {
         // Static, because the sprite keeps only a pointer and is painted after this function has
         // returned. The area begins at (-1, 0) and is 2 by 2, so just the upper half of the
         // sprite lies in it.
         static const MaskArea clip{{-1, 0, 2, 2}};
         s.clip = &clip;
       },
       {kRed, kGreen, kSpace, kSpace}},
  };
  for (const auto& c : cases) {
    // Each case changes a fresh clone, so that no setting leaks into the next one. The original is
    // switched off meanwhile, or it would be painted at the same place.
    Sprite& shown = *Clone(*sprite.object).Get<Sprite>();
    sprite.object->SetActive(false);
    c.set(shown);
    game.Tick();
    EXPECT_EQ(Quarters(), c.quarters) << c.name;
    Destroy(*shown.object);
    sprite.object->SetActive(true);
    game.Tick();
  }
}

TEST_F(SpriteLook, NineSlicesKeepTheirBordersAndTilesTheirSize) {
  Picture framed = Pictures::Find("four");
  framed.size = {20, 20};
  // The borders use up the whole picture, 10 + 10 of 20, so nothing is left to stretch between
  // them. On the screen 10 is a single pixel, and the samples at 0.95 hit just the outermost one.
  framed.left = framed.bottom = framed.right = framed.top = 10;
  Sprite& sprite = Put({}, {}, {200, 200});
  sprite.picture.Set(framed);
  sprite.kind = SpriteKind::Sliced;
  game.Tick();
  EXPECT_EQ(At({-0.95f, 0.95f}), kRed);
  EXPECT_EQ(At({0.95f, -0.95f}), kWhite);
  framed.size = {100, 100};
  sprite.kind = SpriteKind::Tiled;
  game.Tick();
  // A tile of size 100 is one world unit wide, so the sprite holds two by two of them. The one
  // with its lower left corner at (-1, -1) has the middle of its red quarter at (-0.75, -0.25).
  for (const Vec2 tile : {Vec2{-1, -1}, Vec2{0, 0}, Vec2{0, -1}}) {
    EXPECT_EQ(At(tile + Vec2{0.25f, 0.75f}), kRed);
    EXPECT_EQ(At(tile + Vec2{0.75f, 0.25f}), kWhite);
  }
}

// Large quads are painted by shorter programs.
TEST_F(SpriteLook, LargeOnesLookAsSmallOnes) {
  // Now a pixel is 0.01 world units. `At` counts on rows of 72 pixels, so this test has to read
  // the pixels itself.
  screen.Resize(720, 1280);
  // `all` is just the whole view, `soft` fades only near its edges, far from the pixels compared,
  // and `left` ends at x = 0, in the middle of them.
  const MaskArea all{{-3.6f, -6.4f, 7.2f, 12.8f}}, soft{all.area, {0.1f, 0.1f}},
      left{{-3.6f, -6.4f, 3.6f, 12.8f}};
  const struct {
    const char* name;
    void (*set)(Sprite&);
    const MaskArea* clip;
  } cases[] = {
      {"plain color",
       [](Sprite& s) {
         s.color = {1, 0.5f, 0, 0.5f};
       },
       nullptr},
      {"picture", [](Sprite& s) { s.picture.Set(Name("four")); }, nullptr},
      {"grey", [](Sprite& s) { s.picture.Set(Name("four")), s.grey = 0.7f; }, nullptr},
      {"frozen", [](Sprite& s) { s.freeze = 0.7f; }, nullptr},
      {"light",
       [](Sprite& s) {
         s.color = {1, 0.5f, 0, 0.5f}, s.glow = 1;
       },
       nullptr},
      {"in a mask", [](Sprite& s) { s.picture.Set(Name("four")); }, &all},
      {"in a soft mask", [](Sprite& s) { s.picture.Set(Name("four")); }, &soft},
      {"half in a mask", [](Sprite& s) { s.picture.Set(Name("four")); }, &left},
  };
  // The first list is for the small size, the second for the large one, both in the order of
  // `cases`.
  std::vector<std::vector<uint8_t>> middles[2];
  for (const float size : {20.f, 400.f}) {
    for (const auto& c : cases) {
      Sprite& sprite = Put({}, {}, {size, size});
      c.set(sprite);
      sprite.clip = c.clip;
      game.Tick();
      const std::vector<uint8_t> pixels = screen.Pixels();
      // Ten pixels, columns 355 to 364 of row 635, slightly above the middle at (360, 640). Even
      // the small sprite, 20 pixels wide, covers them, and the border between two quarters runs
      // through their middle at either size.
      const uint8_t* row = &pixels[(635 * 720 + 355) * 3];
      middles[size > 100].push_back({row, row + 10 * 3});
      Destroy(*sprite.object);
      game.Tick();
    }
  }
  for (size_t i = 0; i < std::size(cases); ++i) EXPECT_EQ(middles[0][i], middles[1][i]) << cases[i].name;
  // Compares "half in a mask" with "picture". Without this the test would also pass if both sizes
  // ignored the mask.
  EXPECT_NE(middles[0].back(), middles[0][1]) << "the mask hides a half";
}

// Nothing is painted below a picture that fills the screen, unless it can be seen.
TEST_F(SpriteLook, OnlyWhatIsOpaqueAndFillsTheScreenHidesAll) {
  const struct {
    const char* name;
    void (*set)(Sprite&);
    bool hides;
  } cases[] = {
      {"opaque", [](Sprite&) {}, true},
      {"half transparent", [](Sprite& s) { s.color.a = 0.5f; }, false},
      {"light", [](Sprite& s) { s.glow = 1; }, false},
      {"too small",
       [](Sprite& s) {
         // Leaves 10 units free at either side, which is one column of pixels each.
         s.size = {700, 1280};
       },
       false},
      {"aside",
       [](Sprite& s) {
         s.object->SetPosition({0.2f, 0, 0});
       },
       false},
      {"turned", [](Sprite& s) { s.object->SetAngle(45); }, false},
      {"with a hole",
       [](Sprite& s) {
         // Clears the red pixel in the texture itself, which each sprite with "four" shares. That
         // is why this case has to be the last.
         const uint8_t clear[4] = {};
         const_cast<Texture*>(s.picture->texture)->Write(0, 0, 1, 1, clear);
       },
       false},
  };
  for (const auto& c : cases) {
    // Its colour isn't in the picture, so wherever it shines through, the screen changes once it
    // is switched off. The case holds if the two frames are equal exactly when `hides` is true.
    Sprite& below = Put({}, Color::Hex(0xFF00FF), {720, 1280});
    Sprite& cover = Put({0, 0, -1}, {}, {720, 1280});
    cover.picture.Set(Name("four"));
    c.set(cover);
    game.Tick();
    const std::vector<uint8_t> with = screen.Pixels();
    below.object->SetActive(false);
    game.Tick();
    EXPECT_EQ(with == screen.Pixels(), c.hides) << c.name;
    Destroy(*below.object);
    Destroy(*cover.object);
    game.Tick();
  }
}

// Without a graphics card, what a dialog's shade covers is painted smaller.
TEST_F(SpriteLook, AShadeCoversWhatLiesBelowItOnly) {
  Put({-2, 0}, Color::Hex(0xFF0000), {100, 1600});
  Sprite& shade = Put({0, 0, -1}, {0, 0, 0, 0.8f}, {720, 1280});
  Sprite& thin = Put({2.05f, 0, -2}, {}, {10, 1600});  // a pixel wide
  const auto look = [&] {
    game.Tick();
    // The shade lets a fifth through: 255 * 0.2 = 51, which is 0x33.
    EXPECT_EQ(At({-2, 0}), 0x330000u);
    EXPECT_EQ(At({2.05f, 0}), kWhite);
    // The thin line fills pixel column 56 alone. Column 55 beside it must look like an empty place
    // far away, which it wouldn't if the line had been painted smaller and stretched.
    EXPECT_EQ(At({1.95f, 0}), At({3, -5})) << "sharp";
  };
  look();
  // `At` still counts rows from the top of the lower screen, so it looks 1.6 units higher than
  // asked. The stripes and the shade reach from top to bottom, so the result is the same.
  screen.Resize(72, 160);
  shade.size = {720, 1600};
  look();

  // A dialog over a battle has a camera of its own.
  MakeObject("camera").Add<Camera>();
  Camera& camera = MakeObject("dialogs' camera").Add<Camera>();
  camera.order = 1;
  // The red stripe stays with the first camera, so the shade has to darken what another camera has
  // painted. It must do so once: a second time would leave 51 * 0.2, about 0x0A, of the red.
  camera.shows = {Name("popup")};
  for (Sprite* sprite : {&shade, &thin}) sprite->sortingLayer = "popup";
  look();

  shade.object->SetActive(false);
  game.Tick();
  EXPECT_EQ(At({-2, 0}), kRed);
}

TEST_F(SpriteLook, ABattleThatGoesDarkStaysSharp) {
  Camera& camera = MakeObject("camera").Add<Camera>();
  camera.bloom = 0.3f;
  camera.bloomBelow = "interface";
  Put({0.05f, 0}, {}, {10, 1600});  // a pixel wide
  Put({0, 0, -1}, {0, 0, 0, 0.8f}, {720, 1280}).sortingLayer = "effects";
  game.Tick();
  // White under the shade keeps 255 * 0.2 = 0x33 in each channel. A line of one pixel that was
  // blurred on the way would be darker.
  EXPECT_EQ(At({0.05f, 0}), 0x333333u);
}

TEST_F(SpriteLook, EffectsBreakNoBatch) {
  for (int i = 0; i < 50; ++i) {
    // The sprites are a unit wide and only 0.1 apart, so they overlap and can't be sorted by
    // picture to save calls. Plain and pictured ones, with different effects, have to go into one
    // call in this order.
    Sprite& sprite = Put({i * 0.1f - 2, 0, 0});
    if (i % 3) sprite.picture.Set(Name("four"));
    sprite.flash = i * 0.02f;
    sprite.freeze = i % 2;
  }
  game.Tick();
  EXPECT_EQ(screen.counts.calls, 1);
}

TEST_F(SpriteLook, WhatIsMissingIsLoudOnceAndTheGameGoesOn) {
  LogCapture log;
  Put({-2, 0}).picture.Set(Name("no/such"));
  Put({-2, 2}).picture.Set(Name("no/such"));
  // A source file exists but can't be decoded as a picture.
  Pictures::Add("broken", Texture::FromFile("tests/main.cpp"));
  Put({0, 0}).picture.Set(Name("broken"));
  Put({2, 0}, Color::Hex(kGreen)).material = MaterialRef("no such material");
  Put({2, 2}, Color::Hex(kBlue)).material.Own().shader = "no such shader";
  Materials::DefineShader("faulty", "vec4 Shade() { nonsense }");
  Put({0, 2}, Color::Hex(kRed)).material.Own().shader = "faulty";
  game.Run(3);
  EXPECT_EQ(At({-2.3f, 0.3f}), 0xFF00FFu);
  EXPECT_EQ(At({-0.3f, 0.3f}), 0xFF00FFu);
  EXPECT_EQ(At({2, 0}), kGreen) << "drawn by the standard shader";
  EXPECT_EQ(At({2, 2}), kBlue);
  EXPECT_EQ(At({0, 2}), kRed);
  // One each for the picture asked for twice, the broken one, the material, the unknown shader and
  // the faulty shader. Three frames have been drawn, so an error told per sprite or per frame
  // would give more.
  EXPECT_EQ(log.Count(LogLevel::Error), 5);
}

TEST_F(SpriteLook, EveryMaterialOfTheGameCanBeDrawn) {
  Put({0, 0}, Color::Hex(kRed), {200, 200});
  int count = 0;
  // The path is relative, so the tests have to be started in the folder that holds `assets`.
  for (const auto& file : std::filesystem::directory_iterator("assets/materials")) {
    Sprite& sprite = Put({0, 0}, {}, {200, 200});
    sprite.picture.Set(Name("four"));
    sprite.material = MaterialRef(Name(file.path().stem().string()));
    game.Tick();
    EXPECT_NE(At({0.5f, -0.5f}), kSpace) << file.path();
    Destroy(*sprite.object);
    ++count;
  }
  // Keeps the loop from passing on a nearly empty folder without having tested much.
  EXPECT_GT(count, 10);
}

TEST_F(SpriteLook, CodeRecoloursABodyByTheNamesOfItsProperties) {
  // `seen` is the colour of the upper left quarter, red in the picture. Black `_Color` multiplies
  // it away, `_Black` and `_AdditiveColor` add green or blue to the red, and `_FillColor` replaces
  // it.
  const struct {
    const char* name;
    Color value;
    unsigned seen;
  } cases[] = {{"_Color", {0, 0, 0, 1}, 0},
               {"_Black", {0, 1, 0, 1}, 0xFFFF00},
               {"_AdditiveColor", {0, 0, 1, 1}, 0xFF00FF},
               {"_FillColor", {0, 1, 0, 1}, kGreen},
               {"_Alpha", {0, 0, 0, 0}, kSpace}};
  Sprite& sprite = Put({0, 0}, {}, {200, 200});
  sprite.picture.Set(Name("four"));
  sprite.material = MaterialRef(Name("tint"));
  game.Tick();
  EXPECT_EQ(Quarters(), (std::vector{kRed, kGreen, kBlue, kWhite})) << "untouched, it shows its picture";
  for (const auto& c : cases) {
    // Otherwise the values of earlier cases would still count, such as the black of the first one.
    sprite.own.Clear();
    sprite.own.Set(Name(c.name), c.value);
    game.Tick();
    EXPECT_EQ(Quarters()[0], c.seen) << c.name;
  }

  Sprite& plain = Put({0, 3}, {}, {200, 200});
  plain.material = MaterialRef(Name("texture"));
  // This sprite has no picture of its own; the material's texture property alone supplies it. It
  // stands at height 3, clear of the first sprite, which ends at 1.
  plain.own.Set("_MainTexture", &*Pictures::Find(Name("four")).texture);
  game.Tick();
  EXPECT_EQ(Quarters({0, 3}), (std::vector{kRed, kGreen, kBlue, kWhite}));
}

// Three owners of a value: everybody, a copy, one drawer. And the global ones.
TEST_F(SpriteLook, MaterialsHaveThreeKindsOfOwners) {
  Materials::DefineShader(
      "test", "uniform vec4 _Color, _GTest; vec4 Shade(vec2 a, vec4 b, vec4 c) { return _Color + _GTest; }",
      [] {
        MaterialProperties defaults;
        defaults.Set("_Color", Color::Hex(kRed));
        return defaults;
      }());
  // The sprites refer to this very material, so a later change of it reaches those that have made
  // no copy.
  Material shared;
  shared.shader = "test";
  Sprite* sprites[3];
  for (int i = 0; i < 3; ++i) {
    sprites[i] = &Put({i * 2 - 2.f, 0});
    sprites[i]->material = MaterialRef(shared);
  }
  const auto colors = [&] {
    game.Tick();
    return std::vector<unsigned>{At({-2, 0}), At({0, 0}), At({2, 0})};
  };
  using Colors = std::vector<unsigned>;
  EXPECT_EQ(colors(), (Colors{kRed, kRed, kRed})) << "the shader's own";
  // The copy is made before `shared` gets its green, so this sprite goes on with the shader's red.
  sprites[1]->material.Own();
  shared.properties.Set("_Color", Color::Hex(kGreen));
  EXPECT_EQ(colors(), (Colors{kGreen, kRed, kGreen}));
  // A drawer's own value goes before that of the material, which is still green.
  sprites[2]->own.Set("_Color", Color::Hex(kBlue));
  EXPECT_EQ(colors(), (Colors{kGreen, kRed, kBlue}));
  EXPECT_EQ(sprites[2]->Value("_Color"), (Vec4{0, 0, 1, 1})) << "readable back";
  Tween(sprites[0]).To(MaterialVector("_Color"), {1, 1, 0, 1}, 0.1f);
  game.Run(12);
  EXPECT_EQ(colors(), (Colors{0xFFFF00, kRed, kBlue}));
  Materials::Globals().Set("_GTest", Color{0, 0, 1, 0});
  // The global blue is added to each: yellow becomes white, red becomes 0xFF00FF, and blue is full
  // already and stays.
  EXPECT_EQ(colors(), (Colors{kWhite, 0xFF00FF, kBlue}));
}

}  // namespace

// What a picture costs: painted pixels and loaded atlas pages.
#include <thread>

#include "engine/draw/painter.h"
#include "tests/engine/draw/stage.h"

namespace engine {
namespace {

using PictureCost = SmallScreen;

TEST_F(PictureCost, OnlyWhatShowsIsPaintedButTransparentDrawersKeepTheirPlace) {
  Put({0, 0}, {}, {2000, 2000});
  Put({3.6f, 0}, {}, {720, 1280});  // half of it is on the screen
  Sprite* const hidden[] = {&Put({0, 0}, {}, {720, 1280}), &Put({0, 0}, {}, {720, 1280})};
  hidden[0]->fade = 0;
  hidden[1]->color.a = 0;
  game.Tick();
  // The first sprite counts once, although it is larger than the screen, and the second adds half.
  // The two invisible ones add nothing.
  EXPECT_NEAR(screen.Overdraw(), 1.5f, 0.01f);
  for (const Sprite* sprite : hidden) EXPECT_GE(sprite->PictureOrder(), 0) << "touches go by this order";
}

TEST_F(PictureCost, PagesAreReadAheadAndFreedWithTheirScene) {
  const auto loaded = [](Name picture) { return Pictures::Find(picture).texture->Loaded(); };
  At({0, 0});  // without a painter nothing is read
  Sprite &kept = Put({-2, 0}), &waiting = Put({2, 0});
  kept.picture.Set("ships/azure");
  // Keeps this sprite through the loads below. The other one belongs to the scene, so its
  // reference must not be used after the first load.
  game.scenes.Keep(*kept.object);
  waiting.picture.Set("bosses/tyrant");
  waiting.object->SetActive(false);
  game.Tick();
  const unsigned ship = At({-2, 0});
  // The sprite is inactive, yet its page is read ahead because it is part of the scene.
  EXPECT_TRUE(loaded("bosses/tyrant"));
  EXPECT_FALSE(loaded("ships/nova"));

  game.Load("Empty");
  game.Tick();
  EXPECT_FALSE(loaded("bosses/tyrant"));
  EXPECT_TRUE(loaded("ships/azure"));

  // Being kept is not enough to hold the page: inactive during a load, the sprite loses it.
  kept.object->SetActive(false);
  game.Load("Empty");
  game.Tick();
  EXPECT_FALSE(loaded("ships/azure"));
  kept.object->SetActive(true);
  game.Tick();
  EXPECT_EQ(At({-2, 0}), ship) << "a freed page comes back when it is needed";
}

TEST_F(PictureCost, WhatOutlivesTheSceneHoldsAPageOnlyWhileItShows) {
  const auto loaded = [] { return Pictures::Find("ships/azure").texture->Loaded(); };
  At({0, 0});
  Sprite& dialog = Put({-2, 0});
  game.scenes.Keep(*dialog.object);
  dialog.object->SetActive(false);
  dialog.picture.Set("ships/azure");
  game.Tick();
  EXPECT_FALSE(loaded()) << "it may never open";
  dialog.object->SetActive(true);
  game.Tick();
  At({0, 0});
  EXPECT_TRUE(loaded());
  dialog.object->SetActive(false);
  int ticks = 0;
  // Paints once in six ticks, ten pictures a second. The page must outlast 600 ticks, or 10
  // seconds, and be gone before 3000.
  for (constexpr int kSlow = 6; loaded() && ticks < 3000; ticks += kSlow) game.Run(kSlow), At({0, 0});
  EXPECT_GT(ticks, 600) << "a dialog may open again soon";
  EXPECT_LT(ticks, 3000) << "also where few pictures a second are painted";
}

TEST_F(PictureCost, OnlyLargePagesComeLaterThanTheirDialog) {
  At({0, 0});  // the painter needs a graphics context
  Stage stage("");
  Painter painter;
  // Adds one more sprite on every call and returns whether the painter could show all of them.
  // Earlier sprites stay, so their pages must be there too.
  const auto showsAll = [&](const char* picture) {
    Put({0, 0}).picture.Set(Name(picture));
    stage.Arrange();
    const bool all = painter.Paint(stage, 72, 128, false);
    painter.TendPages({});
    return all;
  };
  for (const char* face : {"avatars/ship1", "avatars/ship2", "avatars/ship3", "avatars/ship4"})
    EXPECT_TRUE(showsAll(face)) << face;
  // A large page is not read within the paint; the picture is left incomplete until the thread is
  // done.
  EXPECT_FALSE(showsAll("bosses/tyrant")) << "it would hold up the game";
  Pictures::ReadAhead(Name("bosses/tyrant"));
  bool shows = false;
  // Waits in steps of 5 milliseconds, at most 500 times, so a page that never arrives fails the
  // test instead of hanging it.
  for (int look = 0; look < 500 && !shows; ++look) {
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    shows = showsAll("bosses/tyrant");
  }
  EXPECT_TRUE(shows) << "a thread has read it";
}

TEST_F(PictureCost, WhatADialogHidesKeepsItsPages) {
  Sprite& hidden = Put({-2, 0});
  // Kept sprites are the ones whose pages go when they stop showing, so the check needs one of
  // them.
  game.scenes.Keep(*hidden.object);
  hidden.picture.Set("ships/azure");
  auto opaque = std::make_unique<Texture>(1, 1);
  const uint8_t full[4] = {255, 255, 255, 255};
  // Full alpha makes the cover opaque. It is written before the texture is handed over to
  // Pictures.
  opaque->Write(0, 0, 1, 1, full);
  Pictures::Add("cover", std::move(opaque));
  Put({0, 0, -1}, {}, {720, 1280}).picture.Set("cover");
  for (int second = 0; second < 30; ++second) game.Run(60), At({0, 0});
  EXPECT_TRUE(Pictures::Find("ships/azure").texture->Loaded())
      << "it would be missing when the dialog closes";
}

}  // namespace
}  // namespace engine

// The whole app for a test by touch: screen, touches, collisions and the kept services, in an empty scene.
#pragma once

#include "engine/collision/collisions.h"
#include "engine/draw/screen.h"
#include "engine/object/game.h"
#include "engine/ui/touch.h"
#include "game/app/kept.h"

inline void StartWholeApp(engine::Game& started) {
  started.Add<engine::Screen>(engine::ScreenOptions{});
  started.Add<engine::Collisions>();
  started.Add<engine::Touches>();
  game::PrepareApp(started);
  started.Load("Empty");
}

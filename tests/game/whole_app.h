// The whole app for a test by touch: screen, touches, collisions and the kept services, in an empty scene.
#pragma once

#include "engine/collision/collisions.h"
#include "engine/draw/screen.h"
#include "engine/file/preferences.h"
#include "engine/object/game.h"
#include "engine/ui/touch.h"
#include "game/app/kept.h"

// Whether offers, the battle pass's notice and the request for a rating open by themselves.
enum class Prompts { Off, On };

inline void StartWholeApp(engine::Game& started, Prompts prompts = Prompts::Off) {
  if (prompts == Prompts::Off) {
    for (const char* seen : {"kidhg", "battleUnlock", "israte"}) engine::Prefs().Set(seen, 1);
  }
  started.Add<engine::Screen>(engine::ScreenOptions{});
  started.Add<engine::Collisions>();
  started.Add<engine::Touches>();
  game::PrepareApp(started);
  started.Load("Empty");
}

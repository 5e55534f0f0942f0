// Objects and services that persist across scene changes.
#pragma once

#include "engine/object/game.h"

namespace game {

// Back stack, loading screen, popups and the like: assets/templates/app/services.json. After them come the
// children of each assets/templates/app/features/ROOM.json, by file name. A feature that refers to a service
// or to another feature extends its file. A program without a feature's classes (a lower room's tests)
// leaves that feature out.
void MakeKeptServices();

// Whether this program has every component class that a template names: a room's tests lack higher rooms.
bool HasClassesOf(const engine::Json& object);

// Called by main: arranges for the kept services to be made before the first scene.
void PrepareApp(engine::Game& game);

// Its object outlives the scene.
class KeepObject : public engine::Component {
 public:
  void Created() override { engine::App().scenes.Keep(*object); }
};

// Like KeepObject, for objects that each load of their scene would duplicate: only one of each name
// survives.
class KeepAcrossScenes_perName : public engine::Component {
 public:
  void Created() override;
  void Start() override;
};

}  // namespace game

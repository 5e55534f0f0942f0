// A battle for tests: shots made from data, and what they fired.
#pragma once

#include "engine/collision/collisions.h"
#include "game/battle/bullets/shots/zedo_base_shot.h"

namespace game {

struct Battle : testing::Test {
  struct Flown {
    int tick;  // since the shot
    float angle, speed;
    engine::Vec3 from;
  };

  Battle() { game.Tick(); }  // time has begun to pass
  ~Battle() override { made.clear(); }

  SceneObject& Make(const std::string& json, const engine::Placement& where = {}) {
    made.push_back(engine::Templates::Get().Build("object", engine::Json::Parse(json)));
    return engine::Clone(*made.back(), where);
  }
  // `fields` of a shot of this class; it has started, and its bullets are noted from now on.
  ZedoBaseShot& MakeShot(const std::string& shotClass, const std::string& fields = "") {
    SceneObject& object = Make("{\"" + shotClass + R"(": {"bulletTemplate": "bullet")" +
                               (fields.empty() ? "" : ", " + fields) + "}}");
    game.Tick();
    ZedoBaseShot& shot = *object.Get<ZedoBaseShot>();
    shot.onGetBullet.Add(&shot, [this](ZedoBullet* bullet) { bullets.push_back({Tick(), bullet}); });
    return shot;
  }
  // Fires one volley and gives all bullets of the next ticks.
  std::vector<Flown> Fire(ZedoBaseShot& shot, int ticks) {
    bullets.clear();
    const int began = Tick();
    shot.Shot();
    std::vector<Flown> flown;
    const auto look = [&] {
      for (const auto& [tick, bullet] : std::exchange(bullets, {}))
        flown.push_back(
            {tick - began, bullet->object->WorldAngle(), bullet->oriSpeed, bullet->object->WorldPosition()});
    };
    look();
    for (int i = 0; i < ticks; ++i) game.Tick(), look();
    return flown;
  }
  int Tick() const { return static_cast<int>(engine::Time().tick); }

  engine::Game game{{.assets = "tests/game/battle/bullets/assets"}};
  engine::Collisions& collisions = game.Add<engine::Collisions>();
  std::vector<std::unique_ptr<SceneObject>> made;
  std::vector<std::pair<int, ZedoBullet*>> bullets;
};

}  // namespace game

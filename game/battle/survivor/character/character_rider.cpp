// Who flies in a chapter or trial: the ship's object stays the player, but the character on its board takes
// the hull's place and fights with skills alone.
#include "engine/draw/sprite.h"
#include "engine/object/world.h"
#include "game/app/game_manager.h"
#include "game/battle/player/player.h"

namespace game {
namespace {

// Stands on the ship's object.
class CharacterRider : public Component {
 public:
  static constexpr int kOrder = 10;  // the ship is whole by then

  engine::TemplateRef character;

  void Created() override {
    if (!IsRun(GameManager::Instance()->modePlay)) return SetEnabled(false);
    Player& player = *Get<Player>();
    player.GiveUpHullAndGun();
    look = Clone(*character, {.parent = object, .position = Vec3()}).Find("Look");
    player.Health->OnTakedHit.Add(this, [this](float taken) { flash = taken > 0 ? 1 : flash; });
    player.DieAction.Add(this, [this] { look->SetActive(false); });
    player.ReviveAction.Add(this, [this] { look->SetActive(true); });
  }

  void Update() override {
    constexpr float kFading = 7;  // a second
    if (flash <= 0) return;
    flash = std::max(0.f, flash - engine::Time().delta * kFading);
    for (engine::Sprite* part : look->AllBelow<engine::Sprite>(true)) part->flash = flash;
  }

 private:
  engine::Ref<SceneObject> look;
  float flash = 0;
};
DESCRIBE(CharacterRider, character);

}  // namespace
}  // namespace game

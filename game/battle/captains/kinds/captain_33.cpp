// Captain 33, the Reaper: three volleys, always of the lowest fire level, and a dive that ends in a cut.
#include "engine/tween/tween.h"
#include "game/battle/captains/cycles.h"

namespace game::captains {

using namespace engine;

class Captain33 : public RestingCaptain {
 public:
  Ref<SceneObject> gobColliderCut;  // an enemy bullet that is active for the moment of the cut

  Captain33() : RestingCaptain({}) {}
  int GetDamage() const { return damage; }
  void Setup(std::shared_ptr<const EnemyData> data, engine::Callback<EnemyEntity*> onDisappeared) override {
    RestingCaptain::Setup(std::move(data), std::move(onDisappeared));
    gobColliderCut->SetActive(false);  // it may have been killed in the cut
    gobColliderCut->Get<ISetDamage>()->SetDamage(GetDamage());
  }

 private:
  static constexpr int kCut = 2;

  bool CanUse(int skill) const override { return skill == kCut || RestingCaptain::CanUse(skill); }
  Routine Skill(int skill) override {
    if (skill == 1) return OpenShootClose(1, 0);
    if (skill == kCut) return DivingCut();
    return skill == 3 ? WindUpAndFire() : Barrage();
  }

  Routine Barrage() {
    const float length = Loop(0);
    Shoot(0, 0);
    co_await Seconds(length * static_cast<float>(Entry(0).timeAction));
    co_await Seconds(Entry(0).delayEnd);
    skeAnim->Fade(1);
  }

  Routine WindUpAndFire() {
    const float length = Open(3);
    co_await Seconds(0.6f);
    Shoot(3, 0);
    co_await Seconds(length * static_cast<float>(Entry(3).timeAction));
    co_await Seconds(Entry(3).delayEnd);
  }

  Routine DivingCut() {
    co_await Seconds(Glide({0, 4}, 1));
    co_await Seconds(Animate("shoot3", {.track = 1}));

    skeAnim->Play("shoot3loop", {.track = 1, .loop = true});
    const float dive = (object->WorldPosition().y + 4) * 0.1f;
    Tween(object).InWorld().MoveYTo(-4, dive);
    co_await Seconds(dive - 0.6f);
    co_await Seconds(Animate("shoot3finish", {.track = 1}) - 0.3f);
    gobColliderCut->SetActive(true);
    co_await Seconds(0.3f);
    gobColliderCut->SetActive(false);

    co_await Seconds(Glide({0, 1}, 0.3f));
    co_await Seconds(1);
  }

  // Gives the seconds that it takes.
  float Glide(Vec2 to, float secondsPerUnit) {
    const float seconds = Distance(object->WorldPosition().XY(), to) * secondsPerUnit;
    Tween(object).InWorld().MoveTo(to, seconds);
    return seconds;
  }
};
DESCRIBE(Captain33, gobColliderCut);

}  // namespace game::captains

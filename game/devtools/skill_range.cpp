// The scene "TestSkill": the character uses one skill on a crowd that comes back, and the damage is told.
//
//   SKILL=MiniRocket RARITY=3 ./play --scene TestSkill --level 6      that one, at that level
//   ./play --scene TestSkill                                          all of the catalog at 1, 5 and 6
#include <cstdlib>

#include "engine/object/scoped.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/app/game_manager.h"
#include "game/battle/enemies/damage/gameplay_environment_effect.h"
#include "game/battle/skills/drones/survivor_drone_control.h"
#include "game/battle/survivor/skills/skill_manager.h"
#include "game/ui/kit/view.h"

namespace game {
namespace {

engine::Scoped<std::string> skillChosenInGallery(engine::Scope::App);

// In the Gallery: a button for every skill that attacks.
class SkillGallery : public Component {
 public:
  TemplateRef cell;

  void Created() override {
    for (const Skill* skill : SurvivorSkillSOLibrary::Get().All()) {
      if (!skill->IsActiveSkill()) continue;
      SceneObject& made = engine::Clone(*cell, {.parent = object});
      made.name = engine::Name(skill->assetName);
      const kit::View parts = &made;
      parts.Get<engine::Image>("Picture").picture = skill->icon;
      parts.SetText("Caption", skill->name);
      parts.OnClick({}, {this, [skill] {
                           *skillChosenInGallery = skill->assetName;
                           engine::App().scenes.Load("TestSkill");
                         }});
    }
  }
};
DESCRIBE(SkillGallery, cell);

class SkillRange : public Component {
 public:
  static constexpr int kOrder = -10;  // chooses the mode before the ship looks

  float secondsOfEach = 10;
  Ref<engine::Label> headline;

  void Next() { until = 0; }
  void ToGallery() { engine::App().scenes.Load("Gallery"); }

  void Created() override { GameManager::Instance()->modePlay = GamePlayMode::Chapter; }
  void Start() override { Run(ShowAll()); }

 private:
  static std::string Asked(const char* variable) {
    const char* value = std::getenv(variable);
    return value ? value : "";
  }

  // Not the skill's own statistics, which lack its latest attack and the bullets that do not report back.
  static float LostByCrowd() { return GameplayEnvironmentEffect::Instance()->CountTotalDamage(); }

  Routine ShowAll() {
    co_await engine::NextTick();
    const std::string chosen = std::exchange(*skillChosenInGallery, {});
    const std::string only = chosen.empty() ? Asked("SKILL") : chosen;
    const SurvivorSkillSOLibrary& library = SurvivorSkillSOLibrary::Get();
    if (!only.empty() && !dynamic_cast<const ActiveSkill*>(library.Find(only)))
      co_return engine::LogError("There is no active skill " + only);
    const int asked = chosen.empty() ? engine::App().options.level : 0;
    const std::vector<int> levels =
        asked > 0 ? std::vector{std::min(asked, ActiveSkill::MAX_LEVEL)} : std::vector{1, 5, 6};
    while (true) {
      for (const Skill* skill : library.All()) {
        if (!skill->IsActiveSkill() || (!only.empty() && skill->assetName != only)) continue;
        for (const int level : levels) co_await Show(static_cast<const ActiveSkill&>(*skill), level);
      }
    }
  }

  Routine Show(const ActiveSkill& skill, int level) {
    const Ref<ShipSurvivorSkillManager> build = ShipSurvivorSkillManager::Instance();
    while (!build->DictAllUsingActiveSkills().Empty())
      build->RemoveActiveSkill(*build->DictAllUsingActiveSkills().begin()->key);
    SurvivorGameplayStatistic::Instance()->SetUp();
    const float lostBefore = LostByCrowd();
    build->AddActiveSkill(skill, level);
    if (const auto* weapon = dynamic_cast<const WeaponSkill*>(&skill))
      build->SetWeaponRarity(*weapon, static_cast<WeaponRarity>(std::atoi(Asked("RARITY").c_str())));
    headline->text = engine::Format("{0} {1}", skill.name.Now(), level);
    until = engine::Time().time + secondsOfEach + 1;  // the first attack comes after a second
    // An evolved drone opens with its special attack, whose cooldown may outlast the show.
    if (auto* drone = build->ControlOf(skill)->As<skills::SurvivorDroneControl>())
      drone->ForceAttackSpecial();
    co_await engine::Until([this] { return engine::Time().time >= until; });
    if (until == 0) co_return;
    build->ControlOf(skill)->CancelSkill();
    const float damage = LostByCrowd() - lostBefore;
    engine::LogInfo(engine::Format("{0} at level {1}: {2:0} damage a second", skill.assetName, level,
                                   damage / secondsOfEach));
  }

  double until = 0;  // the next skill or level comes
};
DESCRIBE(SkillRange, secondsOfEach, headline, Next, ToGallery);

}  // namespace
}  // namespace game

// The scene "TestSkill": the character uses one skill on a crowd that comes back, and the damage is told.
//
//   SKILL=MiniRocket RARITY=3 ./play --scene TestSkill --level 6      that one, at that level
//   ./play --scene TestSkill                                          all of the catalogue at 1, 5 and 6
#include <cstdlib>

#include "engine/object/pool.h"
#include "engine/ui/label.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/survivor/skills/skill_manager.h"

namespace game {
namespace {

class SkillRange : public Component {
 public:
  TemplateRef dummy;
  std::vector<Vec2> places;
  float dummyHealth = 1500, secondsOfEach = 10;
  Ref<engine::Label> headline;

  void Start() override {
    dummies.resize(places.size());
    Every(1, &SkillRange::Refill, engine::TimeKind::Game, 0);
    Run(ShowAll());
  }
  void Disabled() override {
    for (const LifeRef<SceneObject>& one : dummies) {
      if (one) one->SetActive(false);
    }
  }

 private:
  static std::string Asked(const char* variable) {
    const char* value = std::getenv(variable);
    return value ? value : "";
  }

  void Refill() {
    for (size_t i = 0; i < places.size(); ++i) {
      if (dummies[i]) continue;
      dummies[i] = &engine::Spawn(*dummy);
      dummies[i]->SetWorldPosition(places[i]);
      dummies[i]->Get<EnemyEntity>()->Health()->Setup(dummyHealth);
    }
  }

  Routine ShowAll() {
    co_await engine::NextTick();
    const std::string only = Asked("SKILL");
    const SurvivorSkillSOLibrary& library = SurvivorSkillSOLibrary::Get();
    if (!only.empty() && !dynamic_cast<const ActiveSkill*>(library.Find(only)))
      co_return engine::LogError("There is no active skill " + only);
    const int asked = engine::App().options.level;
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
    build->AddActiveSkill(skill, level);
    if (const auto* weapon = dynamic_cast<const WeaponSkill*>(&skill))
      build->SetWeaponRarity(*weapon, static_cast<WeaponRarity>(std::atoi(Asked("RARITY").c_str())));
    headline->text = engine::Format("{0} {1}", skill.name.Now(), level);
    co_await engine::Seconds(secondsOfEach + 1);  // the first attack comes after a second
    build->ControlOf(skill)->CancelSkill();
    const float damage = SurvivorGameplayStatistic::Instance()->TotalDamageAllSkill();
    engine::LogInfo(engine::Format("{0} at level {1}: {2:0} damage a second", skill.assetName, level,
                                   damage / secondsOfEach));
  }

  std::vector<LifeRef<SceneObject>> dummies;
};
DESCRIBE(SkillRange, dummy, places, dummyHealth, secondsOfEach, headline);

}  // namespace
}  // namespace game

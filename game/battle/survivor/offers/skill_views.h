// How the run's screens show a skill, and what the character owns.
#pragma once

#include "engine/ui/fade_group.h"
#include "game/battle/survivor/skills/skill_manager.h"
#include "game/ui/kit/view.h"

namespace game {

// Active skills, passives and evolutions each have a frame, a star and a color.
struct SkillLook {
  const char *frame, *star, *badge;
  engine::Color color;

  static const SkillLook& Of(const Skill& skill, int level);
};

// Fills the template run/skill_slot; no skill leaves it empty.
void ShowSkillSlot(kit::View slot, const Skill* skill, int level);

// Two rows of slots: the active skills and the passives that are owned. With a group it is the strip below
// the offers, which comes and goes with them; without one it is filled whenever it is switched on.
class SelectedSkill : public Component {
 public:
  Ref<engine::FadeGroup> cg;
  Ref<SceneObject> active, passive;

  void Show();
  void Hide();

  void Created() override;
  void Enabled() override { Fill(); }

 private:
  void Fill();
};

// Each skill's share of the damage, over the pause.
class DamageStatisticPopUp : public Component {
 public:
  Ref<engine::FadeGroup> mainCg;
  Ref<SceneObject> rows;

  void Show();
  void Hide();
  bool IsShown() const { return isShown; }

 private:
  bool isShown = false;
};

}  // namespace game

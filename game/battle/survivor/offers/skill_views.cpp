/*
 * Draws skills the same way for several screens: a look chosen by kind and level, a slot filled
 * from it, the strip of owned skills and the table of damage. SelectedSkill and the lucky train's
 * ring and summary go through ShowSkillSlot, so a change there reaches them all. The strip is
 * rebuilt from the skill manager on each show, while the damage table is read once, when it opens.
 */
#include "game/battle/survivor/offers/skill_views.h"

#include "game/battle/survivor/run/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/ui/ui_extension.h"
#include "game/ui/kit/widgets.h"

namespace game {

DESCRIBE(SelectedSkill, cg, active, passive);
DESCRIBE(DamageStatisticPopUp, mainCg, rows, Show, Hide);

const SkillLook& SkillLook::Of(const Skill& skill, int level) {
  using engine::Color;
  static constexpr SkillLook kActive{"run/card_active", "run/slot-active-star", "icons/sword",
                                     Color::Hex(0x2456C8)},
      kPassive{"run/card_passive", "run/slot-passive-star", "icons/shield", Color::Hex(0x14806A)},
      kEvolved{"run/card_evolved", "run/slot-evol-star", "icons/evolved", Color::Hex(0x7A35D8)};
  // For a passive the level plays no part. The looks are static, so callers may hold on to the
  // reference.
  if (!skill.IsActiveSkill()) return kPassive;
  return ActiveSkill::IsEvolved(level) ? kEvolved : kActive;
}

void ShowSkillSlot(kit::View slot, const Skill* skill, int level) {
  const bool evolved = ActiveSkill::IsEvolved(level);
  slot.Show("Icon", skill);
  slot.Show("Stars", skill && !evolved);
  slot.Show("Evolved", skill && evolved);
  slot.SetPicture({}, skill ? SkillLook::Of(*skill, level).frame : "run/card_empty");
  // An empty slot needs no more: its icon, stars and evolved mark were hidden above.
  if (!skill) return;
  slot.Get<engine::Image>("Icon").picture = skill->icon;
  int star = 0;
  for (const kit::View socket : slot.Find("Stars").Children()) {
    socket.SetPicture("On", SkillLook::Of(*skill, level).star);
    // Level 3 lights sockets 0, 1 and 2.
    socket.Show("On", star++ < level);
  }
}

// --- What is owned ---

void SelectedSkill::Created() {
  // Show and Hide work on the group, so a strip without one must not listen.
  if (!cg) return;
  GameEventManager::StartListening(EventString::ShowSkills, this, &SelectedSkill::Show);
  GameEventManager::StartListening(EventString::HideSkills, this, &SelectedSkill::Hide);
}

void SelectedSkill::Fill() {
  // Each slot is emptied first, as fillRow touches just as many as there are skills.
  for (const auto& row : {active, passive}) {
    for (SceneObject* slot : row->Children()) ShowSkillSlot(slot, nullptr, 0);
  }
  if (!ShipSurvivorSkillManager::IsExistInstance()) return;
  const Ref<ShipSurvivorSkillManager> build = ShipSurvivorSkillManager::Instance();
  const auto fillRow = [&](const SceneObject& row, const auto& owned) {
    auto slot = row.Children().begin();
    for (const auto& entry : owned) {
      // Skills beyond the last slot are left out: with six slots, a seventh isn't drawn.
      if (slot != row.Children().end()) ShowSkillSlot(*slot++, entry.key, build->GetSkillLevel(*entry.key));
    }
  };
  fillRow(*active, build->DictAllUsingActiveSkills());
  fillRow(*passive, build->DictPassiveSkills());
}

void SelectedSkill::Show() {
  Fill();
  UIExtension::ShowCanvas(cg.Get());
}

void SelectedSkill::Hide() { UIExtension::HideImmedialyCanvas(cg.Get()); }

// --- Damage ---

void DamageStatisticPopUp::Show() {
  // Set before the early return, so without a skill manager the popup still counts as shown, with
  // no rows.
  isShown = true;
  UIExtension::ShowCanvas(mainCg.Get());
  for (SceneObject* row : rows->Children()) row->SetActive(false);
  if (!ShipSurvivorSkillManager::IsExistInstance()) return;
  const float total = SurvivorGameplayStatistic::Instance()->TotalDamageAllSkill();
  size_t index = 0;
  for (const auto& [skill, control] : ShipSurvivorSkillManager::Instance()->DictAllUsingActiveSkills()) {
    // Skills for which no row is left are not listed, though their damage may still be part of the
    // total.
    if (index == rows->Children().size()) break;
    const kit::View row = rows->Children()[index++];
    // Before any damage is done the total is 0, and the test avoids dividing by it. 250 of 1000
    // gives a share of 0.25, written as 25.00.
    const float damage = control->StatisticData().totalDamage, share = total > 0 ? damage / total : 0;
    row.Show({}, true);
    row.Get<engine::Image>("Icon").picture = skill->icon;
    row.SetText("Name", skill->name);
    row.SetText("Percent", engine::Wording::Key("percent", engine::Format("{0:0.00}", share * 100)));
    row.SetText("Damage", engine::Format("{0:N0}", static_cast<int64_t>(damage)));
    row.Get<kit::ProgressBar>("Bar").SetShare(share);
  }
}

void DamageStatisticPopUp::Hide() {
  isShown = false;
  UIExtension::HideCanvas(mainCg.Get());
}

}  // namespace game

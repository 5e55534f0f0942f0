/*
 * Opens taken boxes one at a time, each as a light show followed by a summary. An event adds a
 * train to the deque and asks the UI controller for a turn; in that turn Show takes the front
 * train, draws its skills, lays them out on the ring and lets the light run. ShowSummary then
 * lists the skills, and the continue button ends the holds and leaves the queue. Waits and tweens
 * count real seconds because the game's time scale is held at 0 meanwhile.
 */
#include "game/battle/survivor/offers/lucky_train_popup.h"

#include "engine/tween/tween.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/holds.h"
#include "game/battle/survivor/run/chapter_gameplay_manager.h"
#include "game/core/game_event_manager.h"
#include "game/core/ui/ui_extension.h"
#include "game/core/util/random_utility.h"

namespace game {

using engine::RealSeconds;
using engine::Tween;

DESCRIBE(LuckyTrainPopUp, uiController, mainCg, spinCg, summaryCg, ring, summaryRows, highlight, sfxShow,
         sfxStep, sfxHit, OnContinueBtnClick);

void LuckyTrainPopUp::Created() {
  GameEventManager::StartListeningIntEvent(EventString::LuckyTrain, this, &LuckyTrainPopUp::Register);
  GameEventManager::StartListening(EventString::BossBoxTaken, this, &LuckyTrainPopUp::MarkAsBossBox);
  UIExtension::HideImmedialyCanvas(mainCg.Get());
}

void LuckyTrainPopUp::Register(int count) {
  trains.push_back({count});
  uiController->RegisterToQueue(*this);
}

std::vector<int> LuckyTrainPopUp::Waiting() const {
  std::vector<int> levels;
  for (const Train& train : trains) levels.push_back(train.count);
  return levels;
}

// Marks the newest train, so the LuckyTrain event of a box has to come before its BossBoxTaken;
// back() needs a deque that isn't empty.
void LuckyTrainPopUp::MarkAsBossBox() { trains.back().endsBossTurn = true; }

SceneObject& LuckyTrainPopUp::Slot(int position) const {
  // Adding the count once carries positions below zero round, and the remainder brings down those
  // past the end. With 10 slots, -1 gives slot 9 and 43 gives slot 3.
  return *ring->Children()[(position + SlotCount()) % SlotCount()];
}

Routine LuckyTrainPopUp::Show() {
  co_await RealSeconds(0.8f);
  // On this way out the train stays in the deque, so Waiting() still reports its box as unopened.
  if (ChapterGameplayManager::Instance()->State != GameplayState::Playing)
    co_return uiController->DeregisterFromQueue(*this);
  // Kept as a member because OnContinueBtnClick reads its boss mark long after the train has left
  // the deque.
  shown = trains.front();
  trains.pop_front();
  GameEventManager::TriggerEvent(EventString::ShowSkills);
  still = engine::Time().scale.Ask(0);
  shipStands = DisableMove().Ask();
  UIExtension::ShowCanvas(mainCg.Get());
  UIExtension::ShowCanvas(spinCg.Get());
  UIExtension::HideImmedialyCanvas(summaryCg.Get());
  sfxShow.PlaySound();

  const int first = Rules().Below(SlotCount());  // the others lie behind it
  listSkillTrain = ShipSurvivorSkillManager::Instance()->RandomLuckyTrain(shown.count);
  FillRing(first);
  co_await Spin(first);
  co_await RealSeconds(0.2f);
  Light(first, 1);
  co_await RealSeconds(0.5f);
  for (int i = 0; i < std::ssize(listSkillTrain); ++i) {
    Light(first - i, 1);
    Tween(Slot(first - i)).PunchScale(0.2f, 0.5f).InRealTime();
    sfxHit.PlaySound();
    co_await RealSeconds(0.5f);
  }
  co_await RealSeconds(0.5f);
  ShowSummary();
}

void LuckyTrainPopUp::FillRing(int first) {
  for (int i = 0; i < SlotCount(); ++i) {
    // Granted skill i goes to slot first - i, which is the order in which Show lights them later.
    // The slots left over get random skills that are only for show.
    const Skill* skill = i < std::ssize(listSkillTrain)
                             ? listSkillTrain[i]
                             : ShipSurvivorSkillManager::Instance()->RandomOneSkillNoLimit();
    const kit::View slot = &Slot(first - i);
    ShowSkillSlot(slot, skill, 1);
    slot.Show("Stars", false);
    slot.Get<Image>("Border").color = highlight.WithAlpha(0);
    // Spin fades the slots in from here.
    slot.Get<FadeGroup>().alpha = 0;
  }
}

// The slots come in along both halves of the ring; then the light goes round four times and on to `first`.
Routine LuckyTrainPopUp::Spin(int first) {
  constexpr float kStep = 0.025f;
  for (int i = 0; i < SlotCount(); ++i) {
    // Both halves start together: with 10 slots, 0 and 5 come first and 4 and 9 last, after 0.4
    // seconds. That ends well within the second waited below.
    const int inHalf = i < SlotCount() / 2 ? i : i - SlotCount() / 2;
    Tween(Slot(i).Get<FadeGroup>())
        .To(&FadeGroup::alpha, 1, 0.1f)
        .Delay(0.1f * static_cast<float>(inHalf))
        .InRealTime();
  }
  co_await RealSeconds(1);
  for (int i = 0; i < SlotCount(); ++i) Tween(Slot(i)).PunchScale(0.1f, 0.1f).InRealTime();
  co_await RealSeconds(0.2f);
  const double began = engine::Time().realTime;
  const int steps = first + 4 * SlotCount();
  // Each step is timed from the common start, so after a slow frame the overdue steps follow at
  // once and the run keeps its length. With 10 slots and first = 3 there are 43 steps, the last
  // due after 1.05 seconds.
  for (int step = 1; step <= steps; ++step) {
    while (engine::Time().realTime < began + (step - 1) * kStep) co_await engine::NextTick();
    Light(step < steps ? step - 1 : steps, 0);  // the last step leaps over a slot
    sfxStep.PlaySound();
  }
}

// The border lights up, and fades to this alpha.
void LuckyTrainPopUp::Light(int position, float toAlpha) {
  Tween(kit::View(&Slot(position)).Get<Image>("Border"))
      .To(&Image::color, highlight.WithAlpha(toAlpha), 0.3f)
      .From(highlight)
      .InRealTime();
}

void LuckyTrainPopUp::ShowSummary() {
  UIExtension::HideCanvas(spinCg.Get());
  UIExtension::ShowCanvas(summaryCg.Get());
  size_t index = 0;
  for (const kit::View row : summaryRows->Children()) {
    row.Show({}, index < listSkillTrain.size());
    // The index stops at the end of the list, so the rows after it are hidden and left unfilled.
    if (index == listSkillTrain.size()) continue;
    const Skill& skill = *listSkillTrain[index++];
    const int level = ShipSurvivorSkillManager::Instance()->GetSkillLevel(skill);
    const kit::View slot = &row.Find("Slot");
    ShowSkillSlot(slot, &skill, level);
    if (ShipSurvivorSkillManager::Instance()->IsEvolved(skill)) {  // also a passive at its top level
      slot.Show("Stars", false);
      slot.Show("Evolved", true);
    }
    row.SetPicture({}, SkillLook::Of(skill, level).frame);
    row.SetPicture("Kind", SkillLook::Of(skill, level).badge);
    row.SetText("Name", skill.name);
    row.SetText("Description", skill.GetSkillLevelDescription(level));
    UIExtension::PushIn(row.Get<FadeGroup>());
  }
  kit::View(object).Show("NothingLeft", listSkillTrain.empty());
  // Raised a second time so that the strip of owned skills fills itself again, now with what the
  // box granted.
  GameEventManager::TriggerEvent(EventString::ShowSkills);
  waitsForAnswer = true;
}

void LuckyTrainPopUp::OnContinueBtnClick() {
  // Taking the flag down here makes a second click, or one before the summary is up, do nothing.
  if (!std::exchange(waitsForAnswer, false)) return;
  UIExtension::HideCanvas(summaryCg.Get());
  UIExtension::HideCanvas(mainCg.Get());
  GameEventManager::TriggerEvent(EventString::HideSkills);
  still.End();
  shipStands.End();
  if (std::exchange(shown.endsBossTurn, false)) EnemyManager::Instance()->SetPlayingChapterState();
  uiController->DeregisterFromQueue(*this);
}

}  // namespace game

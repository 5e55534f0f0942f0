/*
 * Draws progress as a rounded bar and as a row of chests along such a bar. ChestRow keeps the
 * points and the chests; each Set redraws all the chests from them and hands the bar one share
 * between 0 and 1. Both ways of moving the bar end in Fill, which records the share that the next
 * roll starts from.
 */
#include "game/ui/kit/widgets/progress.h"

#include "engine/object/game.h"
#include "game/ui/kit/view.h"
#include "game/ui/notices/toasts.h"

namespace game::kit {

void ProgressBar::Set(int64_t have, int64_t need) {
  // 12 of 10 reads "10/10". A need of 0 counts as full, which also avoids dividing by it.
  have = std::min(have, need);
  text->SetText(engine::Format("{0:N0}/{1:N0}", have, need));
  SetShare(need > 0 ? static_cast<float>(have) / static_cast<float>(need) : 1);
}

void ProgressBar::SetShare(float to) {
  // A roll still under way would overwrite this share at its next step.
  roll.End();
  Fill(to);
}

void ProgressBar::RollTo(float to) {
  roll = engine::Tween(this).Roll(share, to, 0.45f, &ProgressBar::Fill).InRealTime();
}

// The filling is never narrower than its two rounded ends.
void ProgressBar::Fill(float to) {
  share = engine::Clamp01(to);
  filling->object->SetActive(share > 0);
  filling->SetAnchors({{0, 0}, {share, 1}});
  // The extra width fades out as the bar fills: in a parent 200 wide and 40 high, a share of 0.25
  // gives 50 + 30 = 80, and a full share exactly 200.
  filling->SetOffsets({}, {(1 - share) * filling->Parent()->Height(), 0});
}

DESCRIBE(ProgressBar, filling, text, SetShare);

void ChestRow::Set(int now, std::vector<Chest> all) {
  // Read before the new chests replace the old: the first filling appears at once, later ones
  // roll.
  const bool isFirst = chests.empty();
  points = now;
  chests = std::move(all);
  total->SetText(engine::Format("{0:N0}", points));
  while (track->Children().size() > chests.size()) Destroy(*track->Children().back());
  for (size_t index = 0; index < chests.size(); ++index) ShowChest(static_cast<int>(index));
  isFirst ? bar->SetShare(ShareReached()) : bar->RollTo(ShareReached());
}

// Each chest owns an equal stretch of the bar, however many points it takes. With needs of 10 and
// 30, 20 points give (1 + 0.5) / 2 = 0.75, halfway between the two chests.
float ChestRow::ShareReached() const {
  float steps = 0;
  for (int before = 0; const Chest& chest : chests) {
    // Two chests with the same need would otherwise divide by zero.
    const int way = std::max(1, chest.need - before);
    steps += points >= chest.need ? 1 : engine::Clamp01(static_cast<float>(points - before) / way);
    before = chest.need;
  }
  return chests.empty() ? 0 : steps / static_cast<float>(chests.size());
}

void ChestRow::ShowChest(int index) {
  constexpr int kGrades = 5;  // of chest pictures
  const int count = static_cast<int>(chests.size());
  // Relies on Set going through the indexes in rising order: a chest without an object is then the
  // next child to add.
  if (index == static_cast<int>(track->Children().size())) Clone(*look, {.parent = track.Get()});
  engine::SceneObject& made = *track->Children()[index];
  made.name = "Chest" + std::to_string(index);
  made.Get<engine::Frame>()->SetAnchors(engine::Anchors::At({(index + 1.f) / count, 0.5f}));

  const View view(&made);
  const Chest& chest = chests[index];
  // Rounds up, so the last chest gets grade 5 for any count: three chests get 2, 4 and 5.
  const std::string picture = "kit/chest" + std::to_string(((index + 1) * kGrades + count - 1) / count);
  view.Show("Ready", IsReady(index));
  view.Show("Still", !IsReady(index));
  view.SetPicture("Ready/Box", picture);
  view.SetPicture("Still", chest.isClaimed ? picture + "_open" : picture);
  view.Show("Check", chest.isClaimed);
  view.SetText("Need", engine::Format("{0:N0}", chest.need));
  view.Get<engine::Label>("Need").color = engine::Palette::Of(points >= chest.need ? "coin" : "soft");
  // Readiness is judged at the touch, not when the chest was drawn.
  view.OnClick({}, {this, [this, index] { (IsReady(index) ? onClaim : onPeek).Raise(index); }});
}

void ChestRow::SayWhenItOpens(int index) {
  const Chest& chest = chests.at(index);
  if (!chest.isClaimed) ToastManager::Refuse(engine::Texts::Of("kit-opens-at", chest.need));
}

DESCRIBE(ChestRow, bar, total, track, look, onClaim, onPeek, SayWhenItOpens);

}  // namespace game::kit

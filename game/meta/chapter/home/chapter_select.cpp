/*
 * Lets the player turn a row of planets and select the chapter of the one in the center. Created
 * builds the row once from the configured planets, and Opened brings the selected one to the
 * center. Update then follows the movement: a row that rolls on after a drag is caught by TurnTo
 * once it is slow, while under a finger only the texts change. The selection is written in
 * ChooseChapter alone, so closing in another way leaves it as it was.
 */
#include "game/meta/chapter/home/chapter_select.h"

#include "engine/ui/properties.h"
#include "game/meta/chapter/planet_looks.h"
#include "game/ui/kit/view.h"

namespace game::chapter {

DESCRIBE(ChapterPopupSelectChapter, gobPlanetEx, scrollRectPlanet, NextChapter, PreChapter, ChooseChapter);

// Negative, because the content moves left to bring a later planet to the center: planet 2 is
// centered at -768.
constexpr float kStepCenter = -384;  // of the carousel's content, from one planet to the next
constexpr float kSnapsBelow = 200;   // interface units a second

void ChapterPopupSelectChapter::Created() {
  ChapterVelmOther::Hubs().evtChangeTabHome.Add(this, &ChapterPopupSelectChapter::ClosePopupByChangeTab);
  scrollRectPlanet->onDragEnd.Add(this, [this] { isCoasting = true; });
  for (int index = 0; index < std::ssize(PlayerDataManager::Planets().chapterConfigs); ++index) {
    Clone(*gobPlanetEx, {.parent = gobPlanetEx->Parent()});
    engine::SceneObject& planet = *gobPlanetEx->Parent()->Children().back();
    engine::Frame& frame = *planet.Get<engine::Frame>();
    planet.SetActive(true);
    // Subtracting the negative step places each planet 384 further to the right than the one
    // before.
    frame.SetAnchoredPosition(frame.AnchoredPosition() - engine::Vec2{kStepCenter * index, 0});
    ShowPlanetOn(kit::View(&planet).Get<engine::Image>("Picture"), index);
    kit::View(&planet).Show(
        "Lock", index >= kPlayableChapters || index > PlayerDataManager::Instance()->GetChapterPass());
    trPlanets.push_back(&planet);
  }
  engine::Frame& content = *scrollRectPlanet->content;
  // The example already has room for one planet, so the width grows by 384 for each further one:
  // three planets add 768.
  content.SetWidth(content.Width() - kStepCenter * LastPlanet());
}

void ChapterPopupSelectChapter::Opened() {
  const int index = PlayerDataManager::Instance()->GetChapterIndexSelect();
  // ScrollTo takes the offset with the opposite sign of the content's position, hence the minus.
  scrollRectPlanet->ScrollTo({-kStepCenter * index, 0}, true);
  ShowCentered(index);
}

// A planet has scale 2 in the center and shrinks with its distance in world units: 1.5 at 2 units,
// and 1 from 4 units on.
void ChapterPopupSelectChapter::Update() {
  for (const auto& planet : trPlanets)
    planet->SetScale(2 - 0.25f * std::min(std::abs(planet->WorldPosition().x), 4.f));
  if (std::abs(scrollRectPlanet->velocity.x) >= kSnapsBelow) return;
  const float x = scrollRectPlanet->content->AnchoredPosition().x;
  // Rounds to the closest planet: at -500 the quotient is about 1.3 and gives planet 1, at -600 it
  // is about 1.6 and gives planet 2. Outside the row the result can be out of range, so it is
  // clamped before use.
  const int nearest = static_cast<int>(std::lround(x / kStepCenter));
  if (isCoasting && x < 0) return TurnTo(nearest);
  // Before the first planet the carousel swings back by itself.
  isCoasting = isCoasting && scrollRectPlanet->velocity.x != 0;
  // A planet that snapped under a moving finger would tremble, so there only the name follows.
  if (const int index = std::clamp(nearest, 0, LastPlanet()); !isTurning && index != indexChapterCenter)
    ShowCentered(index);
}

// The remaining speed is stopped first, as it would pull against the tween. While isTurning is
// set, Update leaves the texts alone, so they stay with the target.
void ChapterPopupSelectChapter::TurnTo(int index) {
  ShowCentered(std::clamp(index, 0, LastPlanet()));
  scrollRectPlanet->Stop();
  isCoasting = false;
  isTurning = true;
  engine::Tween(scrollRectPlanet->content)
      .To(engine::kAnchoredX, kStepCenter * indexChapterCenter, 0.2f)
      .OnEnd(this, [this] { isTurning = false; });
}

void ChapterPopupSelectChapter::ShowCentered(int index) {
  indexChapterCenter = index;
  const kit::View parts(object);
  parts.SetText("Name", engine::Format("{0}. {1}", index + 1, PlanetName(index)));
  parts.SetText("About", PlayerDataManager::Planets().Planet(index).desc);
  ShowButtonSelect();
}

void ChapterPopupSelectChapter::ShowButtonSelect() const {
  const bool isPlayable = indexChapterCenter < kPlayableChapters;
  const bool isOpen = isPlayable && PlayerDataManager::Instance()->GetChapterPass() >= indexChapterCenter;
  const kit::View parts(object);
  parts.Show("Select", isOpen);
  parts.Show("NotOpen", !isOpen);
  // The index from 0 equals the number from 1 of the chapter before it: for index 3, the fourth
  // planet, the text names chapter 3 as the one to clear.
  parts.SetText("NotOpen", isPlayable ? engine::Wording::Key("home-clear-first", indexChapterCenter)
                                      : engine::Wording::Key("home-coming-soon"));
}

void ChapterPopupSelectChapter::ClosePopupByChangeTab(int) {
  if (IsOpen()) CloseByBackSystem();
}

void ChapterPopupSelectChapter::ChooseChapter() {
  // Stored before the closing, because the home card reads the selection again when this popup
  // closes.
  PlayerDataManager::Instance()->SetChapterIndexSelect(indexChapterCenter);
  CloseByBackSystem();
}

}  // namespace game::chapter

// The carousel of planets in which the player chooses a chapter. A swipe coasts, then snaps to a planet.
#pragma once

#include "engine/tween/tween.h"
#include "engine/ui/scroll_view.h"
#include "game/ui/popups/base_popup.h"

namespace game::chapter {

class ChapterPopupSelectChapter : public BasePopupUI {
 public:
  Ref<engine::SceneObject> gobPlanetEx;  // the template of a planet, in the carousel's content
  Ref<engine::ScrollView> scrollRectPlanet;

  void NextChapter() { TurnTo(indexChapterCenter + 1); }
  void PreChapter() { TurnTo(indexChapterCenter - 1); }
  void ChooseChapter();
  void ShowButtonSelect() const;  // or, for a locked chapter, the one to clear first
  void ClosePopupByChangeTab(int tab);

  void Created() override;
  void Opened() override;
  void Update() override;

 private:
  void TurnTo(int index);
  void ShowCentered(int index);
  int LastPlanet() const { return static_cast<int>(trPlanets.size()) - 1; }

  std::vector<Ref<engine::SceneObject>> trPlanets;
  int indexChapterCenter = 0;
  bool isCoasting = false;  // after a swipe
  bool isTurning = false;   // to the planet that was asked for
};

}  // namespace game::chapter

// Leafs through the pages: by swipe, by the arrows, or from the list.
#pragma once

#include "engine/object/template.h"
#include "engine/ui/cell_list.h"
#include "engine/ui/label.h"
#include "engine/ui/touch.h"
#include "game/devtools/gallery/page.h"

namespace game {

class Gallery : public engine::Component, public engine::Touchable {
 public:
  engine::Ref<engine::Label> title, chapter, hint, number;
  engine::Ref<engine::SceneObject> camera;
  engine::Ref<engine::SceneObject> list;  // the panel with all pages
  engine::Ref<engine::CellList> rows;

  void Next() { Open(shown + 1, 1); }
  void Previous() { Open(shown - 1, -1); }
  void ShowList(bool on);

  void Created() override;
  void Start() override;
  bool TakesDrag(engine::Vec2 way) override { return std::abs(way.x) > std::abs(way.y); }
  void DragBegan(const engine::Touch& touch) override;
  void Dragged(const engine::Touch& touch) override;
  void DragEnded(const engine::Touch& touch) override;

 private:
  struct Entry {
    std::string key, title, chapter, hint;
    int order;
  };
  void FindPages();
  void Open(int number, int way);
  engine::Routine Travel(int way);
  void Show();
  static float OnScreen(const engine::Touch& touch);
  void FillRow(engine::SceneObject* row, int index);

  std::vector<Entry> pages;
  int shown = 0;
  engine::Ref<engine::SceneObject> page;
  engine::RunningRoutine travel;
  float grip = 0;  // from the camera to the finger that drags it
};

// Parallax scenery that lags behind as the camera moves.
class FarSky : public engine::Component {
 public:
  float depth = 0.1f;  // share of the camera's way that it is left behind by
  engine::Vec2 drift;  // pictures a second
  void LateUpdate() override;

 private:
  float gone = 0, last = 0;
};

}  // namespace game

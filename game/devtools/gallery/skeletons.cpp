// The page of skeletons: every one there is, playing all its animations in turn.
#include "engine/asset/assets.h"
#include "engine/object/game.h"
#include "engine/skeleton/skeleton.h"
#include "engine/tween/tween.h"
#include "engine/ui/cell_list.h"
#include "engine/ui/label.h"

namespace game {

using namespace engine;

// One cell: a skeleton as large as the cell allows, with the names of what it plays and of its events.
class SkeletonCell : public Component {
 public:
  Ref<Skeleton> skeleton;
  Ref<Label> name, animation, event;
  float room = 150;  // in interface units

  void Created() override { skeleton->happened.Add(this, &SkeletonCell::Tell); }
  void Show(const std::string& key) {
    StopRoutines();
    name->SetText(key.substr(key.rfind('/') + 1));
    event->SetText("");
    skeleton->object->SetScale(1);
    skeleton->SetSkeleton({key});
    const Rect bounds = skeleton->Bounds();
    const float largest = std::max(bounds.width, bounds.height) * 100;
    skeleton->object->SetScale(std::min(1.6f, room / std::max(1.f, largest)));
    Run(PlayAll());
  }

 private:
  void Tell(const SkeletonEvent& happened) {
    event->SetText(happened.name.Text());
    Tween(*event).To(kTextAlpha, 0, 0.9f).From(1.f).Ease(Ease::InQuad);
  }
  Routine PlayAll() {
    while (true) {
      for (const Animation& one : skeleton->Data().animations) {
        animation->SetText(one.name.Text());
        const float seconds = std::max(one.length, 0.2f);
        skeleton->Play(one.name, {.loop = seconds < 1});
        co_await Seconds(std::max(seconds, 1.2f));
      }
      co_await NextTick();
    }
  }
};
DESCRIBE(SkeletonCell, skeleton, name, animation, event, room);

class SkeletonSheet : public Component {
 public:
  void Start() override {
    keys = AssetKeys<SkeletonData>();
    Get<CellList>()->onFill.Add(this, &SkeletonSheet::Fill);
    Get<CellList>()->SetCount(static_cast<int>(keys.size()));
  }

 private:
  void Fill(SceneObject* cell, int index) { cell->Get<SkeletonCell>()->Show(keys[index]); }
  std::vector<std::string> keys;
};
DESCRIBE(SkeletonSheet);

}  // namespace game

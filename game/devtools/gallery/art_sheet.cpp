// The pages that show what was drawn.
#include "engine/object/game.h"
#include "engine/tween/tween_animation.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace game {

using namespace engine;

// A copy of `sample` for every picture of some folders, each a little later in its movement than the one
// before.
class ArtSheet : public Component {
 public:
  std::vector<std::string> folders;
  TemplateRef sample;
  float largest = 130;  // larger pictures are shown smaller
  float enlarge = 1;
  Vec2 stretched;  // what has slices is shown in this size

  void Created() override {
    int count = 0;
    for (const std::string& folder : folders) {
      for (const Name name : Pictures::In(folder)) Show(name, count++);
    }
  }

 private:
  static constexpr float kTall = 48;  // bars and lines keep their height
  void Show(Name name, int number) {
    SceneObject& copy = Clone(*sample, {.parent = object, .active = false});
    Image& image = *copy.FindBelow("Picture")->Get<Image>();
    image.picture.Set(name);
    const Vec2 size = image.picture->size;
    if (stretched.x > 0 && image.picture->left > 0) {
      image.kind = SpriteKind::Sliced;
      image.Get<Frame>()->SetSize({stretched.x, size.y > kTall ? stretched.y : size.y});
    } else {
      image.Get<Frame>()->SetSize(size * std::min(enlarge, largest / std::max(size.x, size.y)));
    }
    if (SceneObject* caption = copy.FindBelow("Caption")) {
      caption->Get<Label>()->SetText(name.Text().substr(name.Text().rfind('/') + 1));
    }
    for (TweenAnimation* movement : copy.AllBelow<TweenAnimation>()) {
      movement->delay = 0.13f * static_cast<float>(number % 12);
    }
    copy.SetActive(true);
  }
};
DESCRIBE(ArtSheet, folders, sample, largest, enlarge, stretched);

}  // namespace game

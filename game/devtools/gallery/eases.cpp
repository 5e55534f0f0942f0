// The page of eases: each drawn as its curve, with a dot that runs along it and one that moves by it.
#include "engine/draw/line.h"
#include "engine/object/game.h"
#include "engine/ui/frame.h"
#include "engine/ui/label.h"

namespace game {

using namespace engine;

class EaseSheet : public Component {
 public:
  TemplateRef sample;
  float seconds = 1.6f, pause = 0.5f;

  void Created() override {
    for (int ease = 1; ease < static_cast<int>(NamesOf<Ease>().entries.size()); ++ease) {
      Add(static_cast<Ease>(ease));
    }
  }
  void Update() override {
    const float at = Repeat(static_cast<float>(Time().time), seconds + pause) / seconds;
    for (const Shown& one : all) {
      const float t = std::min(at, 1.f), value = Eased(one.ease, t);
      one.runner->SetPosition(PlaceOf(t, value));
      one.mover->SetPosition({kLeft + value * kWidth, kMoverY});
    }
  }

 private:
  static constexpr float kLeft = -0.4f, kWidth = 0.8f, kBottom = -0.17f, kHeight = 0.5f, kMoverY = -0.36f;
  struct Shown {
    Ease ease;
    SceneObject *runner, *mover;
  };
  static Vec3 PlaceOf(float t, float value) { return {kLeft + t * kWidth, kBottom + value * kHeight}; }

  void Add(Ease ease) {
    SceneObject& copy = Clone(*sample, {.parent = object});
    copy.FindBelow("Caption")->Get<Label>()->SetText(std::string(NameOf(ease)));
    Line& curve = *copy.FindBelow("Curve")->Get<Line>();
    for (int i = 0; i <= 40; ++i) curve.points.push_back(PlaceOf(i / 40.f, Eased(ease, i / 40.f)));
    all.push_back({ease, copy.FindBelow("Runner"), copy.FindBelow("Mover")});
  }

  std::vector<Shown> all;  // below this object, so they last as long
};
DESCRIBE(EaseSheet, sample, seconds, pause);

}  // namespace game

// How far something has come: a bar, and a bar with chests along it.
#pragma once

#include "engine/object/template.h"
#include "engine/tween/tween.h"
#include "engine/ui/label.h"

namespace game::kit {

// "kit/bar": a filling, and "3/10" on it.
class ProgressBar : public engine::Component {
 public:
  engine::Ref<engine::Frame> filling;
  engine::Ref<engine::Label> text;

  void Set(int64_t have, int64_t need);  // more than is needed shows as all of it
  void SetShare(float to);               // the filling alone, at once
  void RollTo(float to);                 // the filling alone, so that a gain is seen
  float Share() const { return share; }

 private:
  void Fill(float to);

  float share = 0;
  engine::RunningTween roll;
};

// "kit/chest_row": points that open chests. The chests stand at equal distances whatever they need, and the
// later ones look richer. They are children named "Chest0", "Chest1" and so on.
class ChestRow : public engine::Component {
 public:
  struct Chest {
    int need = 0;
    bool isClaimed = false;
  };
  engine::Ref<ProgressBar> bar;
  engine::Ref<engine::Label> total;
  engine::Ref<engine::SceneObject> track;  // the chests' parent
  engine::TemplateRef look;
  engine::Event<int> onClaim;  // a chest that is reached and not claimed was touched
  engine::Event<int>
      onPeek;  // any other chest was; unless a screen shows what is in it, it says when it opens

  void Set(int points, std::vector<Chest> chests);  // by rising need
  void SayWhenItOpens(int index);

 private:
  bool IsReady(int index) const { return !chests[index].isClaimed && points >= chests[index].need; }
  float ShareReached() const;
  void ShowChest(int index);

  int points = 0;
  std::vector<Chest> chests;
};

}  // namespace game::kit

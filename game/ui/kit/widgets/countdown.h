// The time that is left until a moment: "kit/countdown". It reads the clock, so it is right after a pause or
// the phone's sleep.
//
//   "Left": { "extends": "kit/countdown", "caption": { "key": "kit-ends-in" }, "onEnd": "^Offer.Expire" }
//   countdown->Until(offer.end);
#pragma once

#include "engine/ui/label.h"

namespace game::kit {

class Countdown : public engine::Component {
 public:
  engine::Ref<engine::Label> text;
  engine::Wording caption;  // a key whose {0} is the time; default: the time alone
  engine::Event<> onEnd;    // once, in the tick after the moment; a listener may set the next one
  std::function<std::string(engine::TimeSpan left)> format = &Usual;

  void Until(engine::DateTime moment);  // local, unless it says that it is universal time
  void For(engine::TimeSpan span);
  engine::TimeSpan Left() const;  // in whole seconds, rounded up; never below 0

  static std::string Usual(engine::TimeSpan left);  // "2d 05h", "05:12:09", "12:09"

  void Update() override;

 private:
  void Write();

  engine::DateTime end;
  bool runs = false;
  engine::TimeSpan written;
  int writtenLanguage = 0;
};

}  // namespace game::kit

// The hub's buttons that come with the campaign's progress, one after another so that a new pilot is not
// met by all at once, and the online reward's clock. Events and offers join them in their own files.
#include "engine/ui/label.h"
#include "engine/value/format.h"
#include "game/core/singletons.h"
#include "game/core/time/time_texts.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/progress/level_data_runtime.h"

namespace game::home {

class VelmHomeControl : public Singleton<VelmHomeControl> {
 public:
  engine::Ref<engine::SceneObject> btnVideo, btnLeaderBoard, btnChat, blackMarket;
  engine::Ref<engine::Label> labelOnlineTime;  // on a plate, which is hidden until there is a time
  bool isActiveAsync = false;

  void Enabled() override {
    isActiveAsync = true;
    const int passed = progress::LevelDataRuntime::GetLevelPassNormal();
    btnVideo->SetActive(passed >= 5);
    btnLeaderBoard->SetActive(passed >= 20);
    btnChat->SetActive(passed >= 10);
    blackMarket->SetActive(passed >= 10);
    Run(ShowOnlineTime());
  }
  void Disabled() override { isActiveAsync = false; }

 private:
  engine::Routine ShowOnlineTime() {
    for (int seconds = SecondsOnlineTime()(); isActiveAsync && seconds >= 1;) {
      seconds = SecondsOnlineTime()();
      const auto [minutes, rest] =
          VelmUtil::GetStringMinuteSeconds(VelmUtil::ConvertSecondToMinuteSeconds(seconds));
      labelOnlineTime->object->Parent()->SetActive(true);
      labelOnlineTime->SetText(minutes + ":" + rest);
      co_await engine::RealSeconds(1);
    }
  }
};
DESCRIBE(VelmHomeControl, btnVideo, btnLeaderBoard, btnChat, blackMarket, labelOnlineTime);

}  // namespace game::home

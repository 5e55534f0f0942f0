// The hub's buttons that come with the campaign's progress, and the online reward's clock.
#include "engine/ui/label.h"
#include "engine/value/format.h"
#include "game/core/singletons.h"
#include "game/core/time/time_texts.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/progress/level_data_runtime.h"

namespace game::home {

class VelmHomeControl : public Singleton<VelmHomeControl> {
 public:
  engine::Ref<engine::SceneObject> btnLeaderBoard, btnChat, blackMarket;
  engine::Ref<engine::Label> labelOnlineTime;  // on a plate, which is hidden until there is a time
  bool isActiveAsync = false;

  void Enabled() override {
    isActiveAsync = true;
    const int passed = progress::LevelDataRuntime::GetLevelPassNormal();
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
DESCRIBE(VelmHomeControl, btnLeaderBoard, btnChat, blackMarket, labelOnlineTime);

}  // namespace game::home

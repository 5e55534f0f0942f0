// Notices of newly opened features: the feature's icon is shown large, flies to its place on the home screen,
// and the notice closes itself. Closed early, it unlocks its feature all the same.
#include "engine/ui/label.h"
#include "engine/ui/properties.h"
#include "game/core/constants.h"
#include "game/data/account/data_manager.h"
#include "game/data/keys.h"
#include "game/state/progress/home/home_hub.h"
#include "game/ui/popups/base_popup.h"

namespace game::home {
using engine::FadeGroup;
using engine::Tween;

class UnlockNotice : public BasePopupUI {
 public:
  Ref<engine::Frame> icon;  // flies; its parent is placed so that `target` lies on the feature's button
  Ref<FadeGroup> labelContent, imgDark;  // they fade when it sets off; either may be empty
  engine::Vec2 target;
  float shownScale = 2, landedScale = 1;
  float rest = 0.8f;  // seconds before the flight
  engine::Ease ease = engine::Ease::InBack;

  void Opened() override { playing = Run(Play()); }
  void DoOpenAnim(float timeAppear) override {
    Tween(rectPopup).From(yFrom).To(engine::kAnchoredY, yTo, timeAppear).InRealTime();
  }
  void ClosePopup() override {
    if (!IsOpen()) return;
    playing.Stop();
    BasePopupUI::ClosePopup();
    Closing();
  }

 protected:
  virtual void Flying() {}
  virtual void Closing() {}
  void FadeIn(FadeGroup& group) { Tween(group).From(0.f).To(&FadeGroup::alpha, 1, 0.3f); }

 private:
  engine::Routine Play() {
    constexpr float kFlight = 0.8f;
    Tween(icon->object).ScaleTo(shownScale, 0.2f);
    co_await engine::Seconds(rest);
    if (labelContent) Tween(labelContent).To(&FadeGroup::alpha, 0, 0.2f);
    if (imgDark) Tween(imgDark).To(&FadeGroup::alpha, 0, 0.5f);
    Tween(icon).To(engine::kAnchored, target, kFlight);
    Flying();
    co_await Tween(icon->object).ScaleTo(landedScale, kFlight).Ease(ease);
    ClosePopup();
  }

  engine::RunningRoutine playing;
};
DESCRIBE(UnlockNotice, icon, labelContent, imgDark, target, shownScale, landedScale, rest, ease);

class DialogShopUnlocking : public UnlockNotice {
  void Closing() override {
    if (const Ref<Hub> hub = Hub::Now()) hub->onUnlockShop();
  }
};
DESCRIBE(DialogShopUnlocking);

class DialogTalentUnlocking : public UnlockNotice {
 public:
  void Opened() override {
    FadeIn(*icon->Get<FadeGroup>());
    UnlockNotice::Opened();
  }

 private:
  void Flying() override { DataManager::SendSetDataAsync(Const::keyTalentUnlocked, 1); }
  void Closing() override {
    if (DataManager::GetDataInt(Const::keyTalentUnlocked) == 0) Flying();
    if (const Ref<Hub> hub = Hub::Now()) hub->OnUnlockTalentButton(true);
  }
};
DESCRIBE(DialogTalentUnlocking);

class DialogBattlePassUnlocking : public UnlockNotice {
 public:
  void Opened() override {
    FadeIn(*icon->Get<FadeGroup>());
    UnlockNotice::Opened();
  }
};
DESCRIBE(DialogBattlePassUnlocking);

// The player can't close this one.
class DialogEventListUnlocking : public UnlockNotice {
 public:
  void Opened() override {
    backLock = BackSystem::Instance()->lock.Ask();
    UnlockNotice::Opened();
  }

 private:
  void Closing() override { backLock.End(); }
  engine::Token backLock;
};
DESCRIBE(DialogEventListUnlocking);

}  // namespace game::home

// The booster strip: a button for each booster that was taken along, rings that count super mode, the shield
// and the magnet down, and what ails the ship. It dims while a finger is down.
#pragma once

#include "engine/ui/fade_group.h"
#include "engine/ui/image.h"
#include "game/battle/player/ship_adverse_effect.h"
#include "game/data/currency/booster_type.h"

namespace game {

class AdverseShipIconUI : public Component {
 public:
  engine::Ref<engine::Image> icon;  // its filling runs down

  void Show(float seconds);
  void Hide() { object->SetActive(false); }
  void Update() override;

 private:
  float timeShow = 0, timeRuntime = 0;
};

class BoosterUiInGame : public Component {
 public:
  struct Ring {
    engine::Ref<engine::Image> frame, fill;
  };

  engine::Ref<engine::FadeGroup> boosterCanvasGroup;
  engine::Ref<SceneObject> rocketBtn, shieldBtn, superBtn, powerBtn;
  std::vector<BoosterType> availableBooster;
  Ring super, shield, magnet;
  engine::Ref<AdverseShipIconUI> acidAdverseIcon, iceAdverseIcon, fireAdverseIcon, stunAdverseIcon;

  // Each works once and takes its booster from the stock. The try-out has all of them, free and without end.
  void OnSuperBtnClick();
  void OnShieldBoosterBtnClick();
  void OnRocketBoosterBtnClick();
  void OnPowerBtnClick();  // drops a power-up, for nothing

  void DecideWhatBoosterAvailable();
  void HideBoosterBtns(bool hideInstance);  // dims the strip, at once or after six seconds
  void ShowBoosterBtns();
  void StartCDSuper();
  void StartCDShield(int seconds) { StartCD(shield, static_cast<float>(seconds)); }
  void StartCDMagnet(int seconds) { StartCD(magnet, static_cast<float>(seconds)); }
  void ShowAdverseShipIcon(AdverseEffect effect, float seconds);

  void Start() override;
  void Update() override;

 private:
  SceneObject* ButtonOf(BoosterType booster) const;
  bool Use(BoosterType booster);
  void OnBoosterClick(BoosterType booster);
  void StartCD(const Ring& ring, float seconds);
  void Dim();
  void ListenToShip();
  void EndMagnet();

  bool isWon = false;
  bool wasJustUsed = false;  // the finger that came up in this tick pressed a button
};

}  // namespace game

// The fleet's hub, from which campaign, hangar, arena, shop and events are reached. Its life is in
// new_home_controller.cpp and its buttons in navigation.cpp. What features add comes through home_hub.h;
// their buttons, badges and notes are found by the entry's name.
#pragma once

#include <map>

#include "engine/skeleton/skeleton.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/state/progress/home/home_hub.h"
#include "game/ui/kit/tutorial_panel.h"
#include "game/ui/popups/base_popup.h"

namespace game::home {

class VelmHomeTutorial;

// Opens a popup after one tick of the waiting overlay.
engine::Routine OpenAfterBlink(std::string popup);
// Opens a popup once its feature has prepared it, behind the waiting overlay.
engine::Routine OpenPrepared(Need need, std::string popup);

class NewHomeController : public Singleton<NewHomeController>, public Hub {
 public:
  bool isAsync = false;  // from the start sequence to the end of the visit
  bool isPassLevelActiveShop = false;
  Ref<engine::Button> btnSingleplayer, btnMultiplayer, btnUpgrade, btnShop, btnTalent;
  Ref<engine::Image> avatarTexture;
  Ref<engine::Label> levelTxt, txtTalent, txtShop;
  Ref<engine::Skeleton> skeletonDailyVideo;
  Ref<kit::KtTutorialPanel> tutCanvas;
  Ref<BasePopupUI> uiService;       // once it has been loaded
  engine::Event<int> OnChangeShip;  // with the ship's index
  Ref<engine::Canvas> canvas;

  void SetAvatar();
  void SetNotiMenu(bool value) { SetBadge(Entry::Service, value); }

  // --- For features ---
  engine::Component& Owner() override { return *this; }
  void ShowButton(Entry entry, bool on) override;
  void SetNote(Entry entry, const std::string& text) override;
  void OnClick(Entry entry, engine::Callback<> action) override { actions[entry] = std::move(action); }

  // --- Buttons. They make their click sound themselves ---
  void ClickPlaySingle();
  void ClickPvPMode() override;
  void ClickUpgrade();
  void ClickSpinChest() override { OpenOnline("ShowSpinPopUp"); }
  void ClickQuest() override;
  void HideQuest() override { BackSystem::Instance()->Pop(); }
  void ClickLeaderboard() { OpenOnline("ShowDialogLeaderBoard"); }
  void ClickVideoReward() { OpenOnline("ShowDialogRewardVideo"); }
  void ClickShop();
  void OnBattlePassClick() { OpenOnline("ShowBattlePass"); }
  void ClickOnlineReward() { OpenOnline("ShowDialogOnlineReward"); }
  void ClickDailyGift();
  void Click7DayLogin();
  void OnAvatarClick();
  void ShowProfile();  // the service menu
  void ShowBlackMarket() { OpenOnline("ShowDialogMysticShop"); }
  void ClickEntry(std::string entry);  // what its feature has set with OnClick

  void CheckTalentButton();  // unlocks the talent button if enough stages are passed
  void CheckShopButton();    // locks the shop's button until enough stages are passed, or its lesson is due
  void LoadButton();  // the talents' badge and the shop's button again, once the account's data is there
  void OnUnlockTalentButton(bool isUnlockWithTutorial) override;
  void onUnlockShop() override;
  void onHandleShowNotiTalent(const std::vector<engine::Argument>& values);

  // --- The steps of a visit's start, for this component to run ---
  engine::Routine VelmStart();
  void BrinRequest();
  engine::Routine BeginOnline();
  void RegisterListner();
  engine::Routine ShowTutEquipment();
  void InstantiateUIService(BasePopupUI* loaded);

  void Created() override;
  void Enabled() override;
  void Start() override { Run(Open()); }
  void Destroyed() override;

 private:
  engine::Routine Open();
  void ShowProgress();
  void ShowBadges();
  void ShowVideo();
  engine::SceneObject* ButtonOf(Entry entry) const;  // nullptr for one of the service menu

  void OpenTalents();
  static void OpenOnline(const std::string& popup);
  static bool HasEnoughShipsForPvP();
  static bool IsHangarOpen();
  void SetShopUnlocked(bool isUnlocked);
  void PointAt(engine::Button& button, void (VelmHomeTutorial::*end)());

  std::map<Entry, engine::Callback<>> actions;
  bool isLoadingService = false, areFeaturesListening = false;
  engine::Token lifted;  // the button that a tutorial points at lies above its dark layer
};

}  // namespace game::home

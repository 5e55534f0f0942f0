// Where the hub's buttons lead, and how the talent and shop buttons become usable.
#include "engine/file/preferences.h"
#include "engine/ui/raise.h"
#include "game/app/hub.h"
#include "game/app/loading.h"
#include "game/core/constants.h"
#include "game/data/account/account_information.h"
#include "game/data/account/data_manager.h"
#include "game/data/account/event_configs.h"
#include "game/data/keys.h"
#include "game/fx/sound_manager.h"
#include "game/home/guide/velm_home_tutorial.h"
#include "game/home/hub/new_home_controller.h"
#include "game/net/login/login.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/chapter/talents/talent_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/pvp/season/pvp_manager.h"
#include "game/state/rewards/shop_choice.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/kit/profile/open_profile.h"
#include "game/ui/kit/still_here.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::home {
namespace {

// The first number counts unlocked ships, the others passed stages. kStagesForShop also fills the
// text on the shop's lock, so rule and wording change together.
constexpr int kShipsForPvP = 3, kStagesForHangar = 3, kStagesForTalents = 3, kStagesForShop = 5;

// Reaching the number is enough: 3 passed stages open the hangar, while the shop still asks for 5.
bool HasPassed(int stages) { return progress::LevelDataRuntime::GetLevelPassNormal() >= stages; }

void SetUsable(engine::Button& button, engine::Label& caption, bool isUsable) {
  button.interactable = isUsable;
  caption.color.a = isUsable ? 1 : 0.25f;
}

}  // namespace

// The name is taken by value because the routine needs it after the tick, when the caller's
// argument may be gone. stillHere is made before the wait and asked after it, so the popup appears
// only if that check still holds.
engine::Routine OpenAfterBlink(std::string popup) {
  const kit::StillHere stillHere(popup);
  engine::Token waiting = WebSocketManager::Get().ShowWaiting();
  co_await engine::NextTick();
  waiting.End();
  if (stillHere()) CanvasPopup::instance()->Show(popup);
}

engine::Routine OpenPrepared(Need need, std::string popup) {
  const kit::StillHere stillHere(popup);
  engine::Token waiting = WebSocketManager::Get().ShowWaiting();
  const bool isReady = co_await Prepares::Run(need);
  // The overlay ends before the result is tested, so it goes away even when no popup follows.
  waiting.End();
  if (stillHere(isReady)) CanvasPopup::instance()->Show(popup);
}

// --- Scenes ---

bool NewHomeController::HasEnoughShipsForPvP() {
  return ShipDataManager::GetTotalShipUnlock() >= kShipsForPvP;
}
bool NewHomeController::IsHangarOpen() { return HasPassed(kStagesForHangar); }

void NewHomeController::ClickPlaySingle() { WaitScene::Instance()->LoadScene(SceneName::NEW_SelectLevel); }

void NewHomeController::ClickPvPMode() {
  if (!RequireOnline()) return;
  // With 2 ships the click ends in this toast. The click sound below is played only after both
  // checks have passed.
  if (!HasEnoughShipsForPvP()) return ToastManager::Refuse(engine::Texts::Of("arena-need-ships"), 0.75f);
  SoundManager::PlaySoundUI(GAMESTATE::SOUND_CLICK);
  pvp::LoadScenePvPRoom();
}

void NewHomeController::ClickUpgrade() {
  if (!IsHangarOpen()) return ToastManager::Refuse(engine::Texts::Of("fleet-hangar-locked"));
  WaitScene::Instance()->LoadScene(SceneName::Upgrade, true);
}

// --- Dialogs ---

void NewHomeController::OpenOnline(const std::string& popup) {
  if (RequireOnline()) CanvasPopup::instance()->Show(popup);
}

void NewHomeController::ClickQuest() {
  if (RequireOnline()) Run(OpenPrepared(Need::Quests, "ShowDailyQuestPopUp"));
}

void NewHomeController::ClickShop() {
  constexpr int kResources = 4;
  Tutorial& tutorial = VelmManager::Instance()->tutorial;
  // Read before the online check because both ways out need it: offline the lesson is ended, as
  // the shop does not open, and online it decides which choice the dialog receives.
  const bool isTutorial = tutorial.isShopTutorialWorking();
  if (!RequireOnline()) {
    if (isTutorial) tutorial.EndTutorialShop();
    return;
  }
  CanvasPopup::instance()->Show("ShowDialogIAP",
                                rewards::ShopChoice{isTutorial ? rewards::ShopChoice::kChests : kResources});
}

void NewHomeController::ClickDailyGift() {
  if (RequireOnline()) Run(OpenAfterBlink("ShowDailyGiftPopUp"));
}

void NewHomeController::Click7DayLogin() {
  if (RequireOnline()) Run(OpenAfterBlink("Show7DayLoginPopUp"));
}

void NewHomeController::OnAvatarClick() {
  if (RequireOnline()) social::CreateRequestReadProfile(AccountInfomation::CurrentID());
}

// The text must be the name of an Entry, as value() is taken without a fallback. The action is the
// one that OnClick stored last for that entry.
void NewHomeController::ClickEntry(std::string entry) { actions[engine::FromName<Entry>(entry).value()](); }

void NewHomeController::ShowProfile() {
  if (!RequireOnline()) return;
  if (uiService) return uiService->OpenPopup();
  // The first click loads the menu, and uiService keeps it for later ones. While it loads, the
  // flag swallows further clicks, so that no second load starts; InstantiateUIService clears it.
  if (std::exchange(isLoadingService, true)) return;
  CanvasPopup::instance()->LoadPopupToOther(*object, "panelService",
                                            {this, &NewHomeController::InstantiateUIService});
}

void NewHomeController::InstantiateUIService(BasePopupUI* loaded) {
  // Cleared even if nothing was loaded: uiService is then null, and the next click tries again.
  isLoadingService = false;
  uiService = loaded;
  if (uiService) uiService->OpenPopup();
}

// --- Unlocks and their tutorials ---

void NewHomeController::CheckTalentButton() {
  const bool isUnlocked = HasPassed(kStagesForTalents) && chapter::TalentManager::Exists();
  SetUsable(*btnTalent, *txtTalent, isUnlocked);
  if (!isUnlocked) return;
  // Removing first keeps a single handler, since OnUnlockTalentButton adds the same one. Two would
  // show the dialog twice for one click.
  btnTalent->onClick.Remove(this, &NewHomeController::OpenTalents);
  btnTalent->onClick.Add(this, &NewHomeController::OpenTalents);
  engine::Prefs().Set("talentUnlockOffline", 1);
  engine::Prefs().Flush();
  // The account's flag is sent only while it reads 0. LoadButton, onHandleShowNotiTalent and
  // OnUnlockTalentButton go by this flag, whereas this method goes by the stages.
  if (DataManager::GetDataInt(Const::keyTalentUnlocked) == 0)
    DataManager::SendSetDataAsync(Const::keyTalentUnlocked, 1);
}

void NewHomeController::OpenTalents() { CanvasPopup::instance()->Show("ShowDialogTalent"); }

void NewHomeController::LoadButton() {
  SetBadge(Entry::Talent, DataManager::GetDataInt(Const::keyTalentUnlocked) == 1 &&
                              chapter::TalentManager::Instance()->isNoti());
  CheckShopButton();
}

void NewHomeController::CheckShopButton() {
  // Either condition is enough: the account's flag opens the shop with only 2 stages passed, and 5
  // passed stages open it without the flag.
  isPassLevelActiveShop = DataManager::GetDataInt(Const::keyShopUnlocked) == 1 || HasPassed(kStagesForShop);
  SetShopUnlocked(isPassLevelActiveShop);
}

// Only this button waits for stage 5 and its lesson. Whoever lacks gems or gold, or has a task in the shop,
// is led there at any time.
void NewHomeController::SetShopUnlocked(bool isUnlocked) {
  SetUsable(*btnShop, *txtShop, isUnlocked);
  kit::View(btnShop->object)
      .Get<kit::Lock>()
      .Set(!isUnlocked, engine::Wording::Key("hangar-pass-stage", kStagesForShop));
}

void NewHomeController::OnUnlockTalentButton(bool isUnlockWithTutorial) {
  // Goes by the account's flag alone and does not count stages, so the button is locked again if
  // the flag is still 0.
  const bool isUnlocked = DataManager::GetDataInt(Const::keyTalentUnlocked) != 0;
  SetUsable(*btnTalent, *txtTalent, isUnlocked);
  if (!isUnlocked) return;
  btnTalent->onClick.Remove(this, &NewHomeController::OpenTalents);
  btnTalent->onClick.Add(this, &NewHomeController::OpenTalents);
  SetBadge(Entry::Talent, true);
  if (!isUnlockWithTutorial) return;
  VelmManager::Instance()->tutorial.StartTutorialTalent();
  PointAt(*btnTalent, &VelmHomeTutorial::EndTutorial);
}

void NewHomeController::onUnlockShop() {
  SetShopUnlocked(true);
  VelmManager::Instance()->tutorial.StartTutorialShop();
  PointAt(*btnShop, &VelmHomeTutorial::EndTutorialWithoutLastStep);
}

// Until the button's next click, which calls `end`.
void NewHomeController::PointAt(engine::Button& button, void (VelmHomeTutorial::*end)()) {
  const engine::Vec3 place = button.object->WorldPosition();
  VelmHomeTutorial::Instance()->ShowTutorial({place.x, place.y});
  // The token is kept in a member because the button has to stay raised after this method returns,
  // until the click below ends it.
  lifted = engine::Raise(*button.object, "tutorial", 1);
  // The handler is added with the button as its owner, so that RemoveOwner leaves alone what was
  // added for this controller, such as OpenTalents. The removal comes last because it may destroy
  // the lambda that is running.
  button.onClick.Add(&button, [this, &button, end] {
    std::invoke(end, *VelmHomeTutorial::Instance());
    lifted.End();
    button.onClick.RemoveOwner(&button);
  });
}

engine::Routine NewHomeController::ShowTutEquipment() {
  co_await engine::RealSeconds(0.2f);
  co_await UntilInView(Front::Fleet);
  // Checked after both waits, so the tutorial type that counts is the one set when the fleet is in
  // view.
  if (KtEventConfigs::Instance()->tutorialType != KtEventConfigs::TutorialType::Equipment) co_return;
  tutCanvas->Setup(*btnSingleplayer, {this, &NewHomeController::ClickPlaySingle});
}

}  // namespace game::home

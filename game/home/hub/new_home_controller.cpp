/*
 * Carries the hub through a visit and keeps its buttons, badges and progress texts current.
 * Created subscribes to the sources of change, then Start runs Open, which first draws what can be
 * shown at once and leaves the online parts to routines that wait for the login. Features take
 * part through AtMoment::Run, which is called at fixed points with this hub. A badge is only
 * recorded by SetBadge; BadgeChanged then leads to ShowBadges or ShowVideo, which decide what is
 * seen.
 */
#include "game/home/hub/new_home_controller.h"

#include "engine/value/format.h"
#include "game/app/hub.h"
#include "game/app/menu_hub.h"
#include "game/core/constants.h"
#include "game/core/ui/arrives.h"
#include "game/data/account/data_manager.h"
#include "game/data/keys.h"
#include "game/net/login/login.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/player_level.h"
#include "game/state/ships/upgrade_scene_manager.h"
#include "game/state/shop/offers/offer_packs.h"
#include "game/state/social/avatars.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::home {

void NewHomeController::Created() {
  Singleton::Created();
  Now() = this;
  // A visit begins without the badges of the last one; each feature sets its own again.
  for (const Entry entry : {Entry::Spin, Entry::Quests, Entry::BlackMarket, Entry::Service, Entry::DailyGift,
                            Entry::SevenDays, Entry::Halloween, Entry::Christmas, Entry::Newbie,
                            Entry::SpendGem, Entry::OnlineReward, Entry::Video, Entry::Talent})
    SetBadge(entry, false);
  MenuHomeNotification::SetNoti().Add(this, &NewHomeController::SetNotiMenu);
  // Subscribed after the loop above, so that clearing the old badges does not redraw them one by
  // one. A change to any entry but Video recounts them all, because they share the limited room in
  // ShowBadges.
  BadgeChanged().Add(this, [this](Entry entry) { entry == Entry::Video ? ShowVideo() : ShowBadges(); });
  VelmOther::Instance()->onHandleShowNotiTalent.Add(this, &NewHomeController::onHandleShowNotiTalent);
  social::AvatarManager::changed().Add(this, &NewHomeController::SetAvatar);
  // Runs after the subscriptions, so a badge that a feature sets here already reaches the handler
  // above.
  AtMoment::Run(Moment::Created, Moment::Created, *this);
  if (FirstTimeLogin::GetFirstTimeLogin() == 0 && Login::Get().IsOnline())
    FirstTimeLogin::SetChangeAccountLogin();
  canvas = object->GetAbove<engine::Canvas>();
  GameManager::Instance()->trialModePlay = TrialModePlay::NORMAL;
}

void NewHomeController::Enabled() {
  isAsync = false;
  AtMoment::Run(Moment::Enabled, Moment::Enabled, *this);
}

void NewHomeController::Destroyed() {
  isAsync = false;
  // Features are told while the singleton is still in place; the base class ends it afterwards.
  AtMoment::Run(Moment::Left, Moment::Left, *this);
  Singleton::Destroyed();
}

engine::Routine NewHomeController::Open() {
  ShowBadges();
  ShowVideo();
  CheckTalentButton();
  CheckShopButton();
  // Started beside this routine and not awaited, so a slow login does not hold up the steps below.
  Run(VelmStart());
  ShowProgress();
  BrinRequest();
  co_await engine::Seconds(1.5f);
  for (Arrives* part : object->AllBelow<Arrives>(true)) part->SetEnabled(false);
  ships::UpgradeSceneManager::Get().Setup();
  GameManager::Instance()->ResetBoosterUsing();
  RegisterListner();
  Run(ShowTutEquipment());
}

engine::Routine NewHomeController::VelmStart() {
  SetAvatar();
  // Set before the first wait. A player who stays offline does not get past the next line, so
  // LoadButton and the offers wait until the login is there.
  isAsync = true;
  if (!Login::Get().IsOnline()) co_await engine::Until([] { return Login::Get().IsOnline(); });
  co_await engine::Until([] { return shop::InappPackReqManager::Instance()->getAvail(); });
  co_await engine::Until(&VelmManager::isDayReq);
  co_await engine::RealSeconds(1.5f);
  LoadButton();
  AtMoment::Run(Moment::MysticShop, Moment::Offers, *this);
}

void NewHomeController::BrinRequest() {
  AtMoment::Run(Moment::Opened, Moment::Opened, *this);
  Run(BeginOnline());
}

// The first login of the app may still be under way.
engine::Routine NewHomeController::BeginOnline() {
  if (!Login::Get().IsOnline()) co_await engine::Until([] { return Login::Get().IsOnline(); });
  AtMoment::Run(Moment::Heroic, Moment::SeasonalEvent, *this);
}

void NewHomeController::RegisterListner() {
  // The flag lets the features listen once for each controller, however often this is called.
  if (!std::exchange(areFeaturesListening, true)) AtMoment::Run(Moment::Listening, Moment::Listening, *this);
}

void NewHomeController::SetAvatar() {
  // Without a picture the one already shown stays.
  if (const engine::PictureRef face = social::AvatarManager::GetAvatarCurrent())
    avatarTexture->picture = face;
}

void NewHomeController::ShowProgress() {
  levelTxt->SetText(
      engine::Wording::Key("fleet-level", progress::PlayerLevelAndExpManager::GetCurrentLevel()));
  // The stage shown stops at MAX_LEVEL_CLAIM, even if the player's highest level lies above it.
  const int stage = std::min(progress::LevelDataRuntime::MaxLevelNormal(), KtCommonDatas::MAX_LEVEL_CLAIM);
  kit::View(btnSingleplayer->object).SetText("Stage", engine::Wording::Key("txt-stagex", stage));
  kit::View(btnMultiplayer->object).Show("Padlock", !HasEnoughShipsForPvP());
  kit::View(btnUpgrade->object).Show("Padlock", !IsHangarOpen());
}

engine::SceneObject* NewHomeController::ButtonOf(Entry entry) const {
  // The scene object must bear the entry's name below "Safe". Mail has no button there, which is
  // why ShowBadges tests for null.
  return entry == Entry::Mail ? nullptr : &kit::View(object).Find("Safe/" + engine::NameOf(entry));
}

void NewHomeController::onHandleShowNotiTalent(const std::vector<engine::Argument>& values) {
  // The first value must be a bool: at() throws on an empty list and std::get on another type.
  // Neither is reached while the talents are locked.
  if (DataManager::GetDataInt(Const::keyTalentUnlocked) == 1)
    SetBadge(Entry::Talent, std::get<bool>(values.at(0)));
}

// A new player gets to know the features one by one: he sees a single badge at first, and each stage that he
// passes allows one more.
void NewHomeController::ShowBadges() {
  constexpr int kStagesBefore = 5;  // the shop's lesson comes first
  // With 3 stages passed, 3 - 5 is raised to 1; with 8 passed there is room for 3 badges.
  int room = std::max(1, progress::LevelDataRuntime::GetLevelPassNormal() - kStagesBefore);
  // The order of the enum's values decides who gets the room first.
  for (const Entry entry : engine::AllValues<Entry>()) {
    engine::SceneObject* button = ButtonOf(entry);
    if (!button || entry == Entry::Video) continue;
    // A hidden button takes up no room, even if its badge is set.
    const bool isWanted = button->IsActive() && HasBadge(entry);
    kit::View(button).Get<kit::Badge>().Show(isWanted && room > 0);
    // Takes off 1 for a wanted badge and 0 otherwise. It may fall below 0, which the test above
    // treats like 0.
    room -= isWanted;
  }
}

// Its screen lights up in place of a badge.
void NewHomeController::ShowVideo() {
  skeletonDailyVideo->Play(HasBadge(Entry::Video) ? "idle" : "idle-off", {.loop = true});
}

void NewHomeController::ShowButton(Entry entry, bool on) {
  ButtonOf(entry)->SetActive(on);
  // A button that comes or goes changes how the room is shared out, so the badges are counted
  // again.
  ShowBadges();
}

void NewHomeController::SetNote(Entry entry, const std::string& text) {
  const kit::View button(ButtonOf(entry));
  button.Show("Note", !text.empty());
  button.SetText("Note", text);
}

DESCRIBE(NewHomeController, btnSingleplayer, btnMultiplayer, btnUpgrade, btnShop, btnTalent, avatarTexture,
         levelTxt, txtTalent, txtShop, tutCanvas, skeletonDailyVideo, ClickPlaySingle, ClickPvPMode,
         ClickUpgrade, ClickSpinChest, ClickQuest, ClickLeaderboard, ClickVideoReward, ClickShop,
         OnBattlePassClick, ClickOnlineReward, ClickDailyGift, Click7DayLogin, OnAvatarClick, ShowProfile,
         ShowBlackMarket, ClickEntry);

}  // namespace game::home

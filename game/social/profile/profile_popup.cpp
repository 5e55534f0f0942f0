// The profile of the player or of somebody else: "popups/profilePopUp".
#include "engine/object/scoped.h"
#include "engine/ui/properties.h"
#include "game/data/account/account_information.h"
#include "game/meta/ships/drones/drone_preview.h"
#include "game/meta/ships/equipment/equip_cells.h"
#include "game/net/login/login.h"
#include "game/net/session/ask_until_told.h"
#include "game/social/profile/profile_parts.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/progress/player_level.h"
#include "game/state/pvp/season/pvp_manager.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/item_choice.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/social/avatars.h"
#include "game/state/social/chat/player_texts.h"
#include "game/state/social/flags.h"
#include "game/state/social/friends/friend_messages.h"
#include "game/state/social/profile/player_profile.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/own_popup.h"
#include "protocol/messages/pvp_season.h"

namespace game::social {

// A figure under its title.
class ProfileCounter : public engine::Component {
 public:
  engine::Wording title, figure = "{0:N0}";  // where {0} is the count

  void ShowCount(int count) {
    // The count goes through figure first and the finished text is then placed under the title, so
    // each counter can bring its own number format.
    kit::View(object).SetText({}, engine::Format("<size=25>{0}</size> \n <color=#ECA40B>{1}", title.Now(),
                                                 engine::Format(figure.Now(), count)));
  }
};
DESCRIBE(ProfileCounter, title, figure);

// Shows one PlayerProfile, the player's own or another's. SetUp copies it into data, from which
// the popup draws again whenever a ship is picked or news arrives. For the player's own profile
// the name, avatar, equipment and match results are read from the game's managers instead, so
// changes made while it is open show up.
class ProfilePopUp : public BasePopupUI, public Takes<PlayerProfile> {
 public:
  // Of the profile that was shown last, also after it has closed.
  static bool IsProfileMyself() { return CurrentId() == AccountInfomation::CurrentID(); }

  void SetUp(const PlayerProfile& profile) override {
    // Set before anything is drawn, because ShowEquippedItems asks IsProfileMyself, which reads
    // it.
    CurrentId() = profile.id;
    data = profile;
    ShowIdentity();
    ShowIcons();
    // Must follow ShowIcons: SetLv clears each icon's selection, and ShowShip sets it on the
    // favourite.
    ShowShip(data.favouriteShip);
    for (const char* figure : {"Matches", "WinRate"}) Parts().Show(figure, data.IsOwn());  // else unknown
    if (data.IsOwn()) Run(ReadMatches());
    // The counters stand at zero while the parts slide in; SlideIn starts their run when it is
    // done with "Info".
    ShowCounters(0);
    SlideIn();
  }

  void ShowShip(int index) {
    shipCurrentIndex = index;
    const int power = data.ShipPower(index);
    // A power of 0 leaves the line blank instead of showing a zero.
    Parts().SetText("ShipPower", power ? engine::Wording::Key("profile-ship-power", power) : "");
    Parts().Get<AnimShipProfileController>("Stage").ShowShip(index, data.IsOwn());
    for (auto* icon : object->AllBelow<EachShipIconInProfile>()) icon->SetSelected(icon->shipIndex == index);
    ShowEquippedItems();
    const auto [left, right] = data.DronesOn(index);
    for (const auto& [slot, drone] : {std::pair{"LeftDrone", left}, {"RightDrone", right}})
      Parts().Get<ships::UIDroneInPlayerProfile>(slot).SetDrone(drone, data.DroneLevel(drone));
  }

  // The arena's page lies to the left of the hunter's.
  void ShowTab(int tab) {
    const auto showPages = [this](bool hunter, bool arena) {
      Parts().Show("HunterPage", hunter);
      Parts().Show("ArenaPage", arena);
    };
    const auto slide = [](engine::Frame& frame, float x) {
      return engine::Tween(frame).To(engine::kAnchoredX, x, 0.1f).Ease(engine::Ease::Linear);
    };
    const std::vector<engine::SceneObject*> tabs = {&Parts().Find("Tabs/Hunter"),
                                                    &Parts().Find("Tabs/Arena")};
    // tab must be 0 for the hunter or 1 for the arena: 1 - tab gives the other one, and at()
    // throws for any other value.
    engine::SceneObject *chosen = tabs.at(tab), *other = tabs.at(1 - tab);
    // The distance from the chosen tab to the other, so the highlight starts where the other tab
    // lies and slides home to 0. With the hunter's tab at -100 and the arena's at 100, choosing
    // the arena gives -200.
    const float way = other->Get<engine::Frame>()->AnchoredPosition().x -
                      chosen->Get<engine::Frame>()->AnchoredPosition().x;
    slide(kit::View(chosen).Get<engine::Frame>("Chosen"), 0).From(way);
    // The other tab takes no touches until the pages have arrived; a second slide would otherwise
    // start against the first.
    other->GetOrAdd<engine::FadeGroup>().catchesTouches = false;
    // Both pages are visible during the slide, and the one left behind is hidden at its end.
    showPages(true, true);
    // The container moves against the arena page's own offset. With that page at -700, tab 1 moves
    // Pages to 700 and tab 0 returns it to 0.
    slide(FrameOf("Pages"), tab * -FrameOf("ArenaPage").AnchoredPosition().x).OnEnd(this, [=] {
      showPages(tab == 0, tab == 1);
      other->Get<engine::FadeGroup>()->catchesTouches = true;
    });
  }

  void OnAddFriendBtnClick() {
    const bool isSent = ChatWSExtension::SendInvite(CurrentId());
    isSent ? ToastManager::Show(engine::Texts::Of("invitation-sent")) : SayOffline("lbl-checkconnect");
    // The button stays after a failed send, so the player can try again.
    Parts().Show("AddFriend", !isSent);
  }

  void ButtonAvatar() {
    if (!data.IsOwn()) return;
    AvatarManager::ClearUnlockNotice();
    // Draws the avatar's badge again, now that the notice behind it has been cleared.
    ShowIdentity();
    CanvasPopup::instance()->Show("ShowDialogSelectAvatar");
  }

  void OnRenameBtnClick() {
    // ShowIdentity runs on closing, so a new name appears and the pen goes if CanRename no longer
    // holds.
    CanvasPopup::instance()->Show("ShowChangeName",
                                  ShowOptions{.closed = {this, &ProfilePopUp::ShowIdentity}});
  }

  void Created() override {
    BasePopupUI::Created();
    // Equipment may arrive after the profile was drawn; the slots are then filled again for the
    // ship on view.
    ships::EquipmentEvents().onFetchItemsDoneEvent.Add(this, &ProfilePopUp::ShowEquippedItems);
    Parts().Get<ships::EquipCellContainer>("Slots").onPreview.Add(this, &ProfilePopUp::ShowItem);
    AvatarManager::changed().Add(this, &ProfilePopUp::ShowIdentity);
  }

 private:
  static std::string& CurrentId() {
    static engine::Scoped<std::string> id(engine::Scope::App);
    return *id;
  }
  kit::View Parts() const { return object; }
  engine::Frame& FrameOf(const char* part) const { return Parts().Get<engine::Frame>(part); }
  void ShowFace(engine::PictureRef face) { Parts().Get<engine::Image>("Avatar/Face").picture = face; }

  void ShowItem(const ships::ItemData& item) { itemDetail.Show(*object, ships::ItemChoice{item}); }

  // Runs again after a rename or a change of avatar, so it must be repeatable. The player's own
  // name is read from the account, since data still holds the one from SetUp.
  void ShowIdentity() {
    const bool isOwn = data.IsOwn();
    Parts().SetText("Head/Name", isOwn ? CleanText(AccountInfomation::Username()) : data.name);
    Parts().SetText("Head/Level", engine::Wording::Key("home-level", data.level));
    Parts().Get<engine::Image>("Head/Flag").picture = FlagManager::GetCountryFlag(data.country);
    Parts().Show("Pen", isOwn && CanRename());
    Parts().Show("AddFriend", !isOwn && !FriendInfomation::IsFriend(data.id));
    Parts().Get<kit::Badge>("Avatar/Badge").Show(isOwn && AvatarManager::HasUnlockNotice());
    if (isOwn) return ShowFace(AvatarManager::GetAvatarCurrent());
    // Another user's face is delivered to ShowFace by callback, while the player's own is at hand
    // above.
    AvatarManager::GetAvatarOther(data.id, data.avatar, {this, &ProfilePopUp::ShowFace});
  }

  void ShowIcons() {
    for (auto* icon : object->AllBelow<EachShipIconInProfile>()) icon->SetLv(data.ShipLevel(icon->shipIndex));
    const int released = drones::PlayerDroneDataManager::Instance()->NumDronesAvailable();
    // No levels at all means that each released drone gets an icon; otherwise the shorter of the
    // two counts wins. With 8 released, 6 levels give 6 icons, 10 give 8, and none give 8. Icons
    // beyond the count are switched off below.
    const int count = data.droneLevels.empty() ? released : std::min<int>(released, data.droneLevels.size());
    int drone = 0;
    for (engine::SceneObject* icon : Parts().Find("Drones").Children()) {
      icon->SetActive(drone < count);
      if (drone < count) icon->Get<EachDroneIconInProfile>()->Setup(drone, data.DroneLevel(drone));
      ++drone;
    }
  }

  // Collects what the ship on view wears, from the player's own data or from another user's
  // loadouts. Empty slots are skipped. If the other user's loadouts or this ship are missing, worn
  // stays empty and the cells are still set, so they do not keep the previous ship's items.
  void ShowEquippedItems() {
    using namespace ships::ItemEquippedDataManager;
    const ShipNumber ship = ShipIndex(shipCurrentIndex).Number();
    std::map<ItemType, ships::ItemData> worn;
    if (data.IsOwn()) {
      for (const auto& [type, item] : GetItemEquippedDataByShip(ship).itemEquippedDict) {
        if (item) worn.emplace(type, item->data);
      }
    } else if (const ships::OtherLoadouts* all = GetItemEquippedOnOtherUser(data.id);
               all && all->contains(ship)) {
      worn = all->at(ship);
    }
    Parts().Get<ships::EquipCellContainer>("Slots").SetByOtherDatas(worn, IsProfileMyself());
  }

  // Each part starts far off its place and moves in. The counters start when "Info" arrives after
  // 0.5 seconds, while "Progress" and "Ranks" are still moving until 0.75.
  void SlideIn() {
    const auto slide = [this](const char* part, engine::Vec2 from, engine::Vec2 to, float seconds) {
      return engine::Tween(FrameOf(part)).To(engine::kAnchored, to, seconds).From(from);
    };
    slide("Progress", {1000, 0}, {}, 0.75f);
    slide("Ranks", {-1000, 0}, {}, 0.75f);
    slide("Tabs", {0, 1000}, {}, 0.5f);
    slide("LeftDrone", {-1000, 75}, {-140, 75}, 0.5f);
    slide("RightDrone", {1000, 75}, {140, 75}, 0.5f);
    slide("Info", {0, -1000}, {}, 0.5f).OnEnd(this, [this] { RunCounters(); });
  }

  engine::Routine ReadMatches() {
    co_await AskUntilTold(protocol::GetSeasonData{});
    const pvp::PvPManager& season = pvp::PvPManager::Get();
    matches = season.totalWin + season.totalLose;
    // Avoids a division by zero before the first match of the season.
    if (matches == 0) co_return;
    // The 100. makes the division fractional before rounding: 7 wins in 12 matches give 58.33,
    // shown as 58.
    winRate = std::lround(100. * season.totalWin / matches);
    // The answer may come before, during or after the counters' run. Drawing with the share
    // reached so far puts the two new figures in step with the rest: 0 before the run, 1 after it.
    ShowCounters(countersShown);
  }

  // Draws each counter at a share of its value, from 0 to 1, cutting off fractions: 7 at a share
  // of 0.5 shows 3, and at 1 the full 7. The share is kept for ReadMatches.
  void ShowCounters(double share) {
    countersShown = share;
    const std::pair<const char*, int> counters[] = {{"CP", data.combatPower},
                                                    {"Passed", data.stagesPassed},
                                                    {"Progress/Stars", data.stars},
                                                    {"Ranks/InCountry", data.countryRank},
                                                    {"Ranks/InWorld", data.globalRank},
                                                    {"Elo", data.score},
                                                    {"Matches", matches},
                                                    {"WinRate", winRate},
                                                    {"ArenaPage/InCountry", data.countryRank},
                                                    {"ArenaPage/InWorld", data.globalRank}};
    for (const auto& [part, value] : counters)
      Parts().Get<ProfileCounter>(part).ShowCount(static_cast<int>(value * share));
  }

  // A profile carries no experience, so the bar is always that of the player who looks.
  void RunCounters() {
    using namespace progress;
    engine::Tween(this).Roll(0., 1, 0.5f, &ProfilePopUp::ShowCounters).Ease(engine::Ease::Linear);
    // Kept as a float so that the division below yields a fraction: 250 of 1000 fills a quarter of
    // the bar.
    const float needed = PlayerLv::PlayerExpTotalEachLv(PlayerLevelAndExpManager::GetCurrentLevel());
    engine::Tween(Parts().Get<kit::ProgressBar>("Exp"))
        .Roll(0.f, PlayerLevelAndExpManager::GetCurrentExp() / needed, 0.5f, &kit::ProgressBar::SetShare);
  }

  PlayerProfile data;
  int matches = 0, winRate = 0;  // of this season
  double countersShown = 0;      // the share to which they have run up
  OwnPopup itemDetail{&CanvasPopup::GetItemDetailPopupInInventory};
  // Has a valid start value because the equipment event can call ShowEquippedItems before SetUp
  // has chosen a ship.
  int shipCurrentIndex = 1;
};
DESCRIBE(ProfilePopUp, ShowShip, ShowTab, OnAddFriendBtnClick, ButtonAvatar, OnRenameBtnClick);

}  // namespace game::social

// What features bring to the fleet's home: badges, buttons, start-up reads and automatic dialogs. The screen
// knows none of them; each registers in its own .cpp.
//
//   const home::AtMoment readNewbie(home::Moment::NewbieEvent, [](home::Hub& hub) {
//     hub.Owner().Run(ShowWhenRunning(hub));              it ends with the visit
//   });
//   hub.ShowButton(home::Entry::Newbie, true);
//   hub.OnClick(home::Entry::Newbie, {&hub.Owner(), &OpenNewbieEvent});
//   home::SetBadge(home::Entry::Newbie, HaveNoti());      at any time, with or without the screen
//
//   co_await home::UntilInView(home::Front::Fleet);       before each automatic dialog
#pragma once

#include <set>

#include "engine/event/event.h"
#include "engine/object/component.h"
#include "engine/time/routine.h"
#include "engine/value/enum_names.h"

namespace game::home {

// --- The two fronts of the scene "Home" ---

enum class Front { Chapter, Fleet };
ENUM_NAMES(Front, Chapter, Fleet);

std::optional<Front>& FrontInView();  // none during a slide, and in other scenes
engine::Routine UntilInView(Front front);

// The dialogs that have opened by themselves since the player came home. Another language makes the scene
// anew, and must not bring back what he has closed.
std::set<std::string>& ShownInVisit();

// --- Buttons and their badges ---

// A button of the hub has its entry's name. Mail is in the service menu. A new player sees only the first
// badges in this order: first the gift for what he has bought, then what is lost if he comes too late.
enum class Entry {
  FirstPurchase,
  DailyGift,
  SevenDays,
  Quests,
  Spin,
  Shop,
  OnlineReward,
  Video,
  Chat,
  BattlePass,
  Talent,
  Service,
  Mail,
  BlackMarket,
  FrozenPack,
  PiggyBank,
  Newbie,
  Purchase,
  SpendGem,
  UserLevel,
  Halloween,
  Christmas,
};
ENUM_NAMES(Entry, FirstPurchase, DailyGift, SevenDays, Quests, Spin, Shop, OnlineReward, Video, Chat,
           BattlePass, Talent, Service, Mail, BlackMarket, FrozenPack, PiggyBank, Newbie, Purchase, SpendGem,
           UserLevel, Halloween, Christmas);

// Badges are the open account's.
void SetBadge(Entry entry, bool on);
bool HasBadge(Entry entry);
engine::Event<Entry>& BadgeChanged();

// Turns the mail's badge into that of the service menu's button.
namespace MenuHomeNotification {
engine::Event<bool>& SetNoti();
void UpdateNoti();
}  // namespace MenuHomeNotification

// The seconds that the online reward's clock shows; its feature sets the source.
std::function<int()>& SecondsOnlineTime();
// The service menu's unmarked button was pressed, by the account with this id.
engine::Event<std::string>& DeveloperToolsAsked();

// --- The screen, for those who may not include it ---

class Hub {
 public:
  static engine::Ref<Hub>& Now();  // none until the fleet's front is first shown in a visit

  virtual engine::Component& Owner() = 0;  // of listeners and routines that end with the visit
  virtual void ShowButton(Entry entry, bool on) = 0;
  virtual void SetNote(Entry entry, const std::string& text) = 0;    // on the button: days left, a total
  virtual void OnClick(Entry entry, engine::Callback<> action) = 0;  // chat, first purchase and events

  // For the quests' go buttons and the unlock notices.
  virtual void ClickPvPMode() = 0;
  virtual void ClickQuest() = 0;
  virtual void ClickSpinChest() = 0;
  virtual void HideQuest() = 0;
  virtual void OnUnlockTalentButton(bool isUnlockWithTutorial) = 0;
  virtual void onUnlockShop() = 0;

 protected:
  ~Hub() = default;
};

// --- A visit, in its order ---

enum class Moment {
  Created,
  Enabled,  // the newbie event's notice
  Opened,   // also offline: the free spin's cooldown and badge; sequences of automatic dialogs
  // Online only, right after it: each feature starts to wait for its data, and asks for it.
  Heroic,
  Mail,
  DailyGift,
  Achievements,
  Quests,
  NewbieEvent,
  PurchaseEvent,
  SpendGemEvent,
  MainStageEvent,
  UserLevelEvent,
  BattlePass,
  SeasonalEvent,
  Listening,  // the opening animation is over: purchases, daily videos, the online reward
  // Online only, once the packs are known.
  MysticShop,
  Offers,
  Left,  // features drop what they have cached for this visit
};

struct AtMoment {
  AtMoment(Moment moment, std::function<void(Hub&)> call);
  static void Run(Moment first, Moment last, Hub& hub);  // one that fails does not stop the others
};

// What the screen waits for before it goes on. The feature's outcome says whether it may:
//
//   const home::Prepares mails(home::Need::Mail, [] { return Ask(protocol::Get100Mail{}); });
enum class Need { Quests, Mail };

struct Prepares {
  Prepares(Need need, std::function<engine::Outcome()> call);
  static engine::Outcome Run(Need need);  // true at once if no feature has anything to prepare
};

}  // namespace game::home

// How every screen pays a reward: the online guard, one claim at a time, the grant (behind the waiting
// overlay, if the server has to make equipment), and the reward dialog.
//
//   ClaimFlow::Claim({.rewards = quest.prize, .reason = ConsumeGemPos::DAILY_QUEST_REWARD,
//                     .taken = {this, [=, this] { MarkAsTaken(index); }}});
//
// Where the server's reply pays, the screen holds the claim while it waits:
//
//   const engine::Token claim = ClaimFlow::Begin(ClaimFlow::Server::MustHear);
//   if (claim) co_await ClaimFlow::ShowWhatComes(mailbox.Take(id));
#pragma once

#include "game/core/singletons.h"
#include "game/state/rewards/claim.h"
#include "game/ui/kit/dialogs/rewards_shown.h"

namespace game::kit {

class ClaimFlow : public TSingleton<ClaimFlow> {
 public:
  enum class Server { NotNeeded, MustHear };  // equipment always needs it
  enum class Dialog { Usual, Bigger };        // Bigger shows all at once, as purchases and passes do

  struct Order {
    rewards::Rewards rewards;
    ConsumeGemPos reason = ConsumeGemPos::NONE;
    Server server = Server::NotNeeded;
    Dialog dialog = Dialog::Usual;
    engine::Wording title = RewardsShown().title;
    engine::Callback<> taken = {};   // just before the grant: the screen marks its prize as claimed
    engine::Callback<> closed = {};  // once the player has seen it all
  };

  // False, and nothing happens, if it may not begin.
  static bool Claim(const Order& order);
  // Empty while another claim is pending; or offline, which the player is told. Whoever holds it shows what
  // comes: menus wait that long.
  static engine::Token Begin(Server server);
  // For a reply whose goods are left to rewards/arrivals.h. They are shown as soon as it has come, if the
  // player still is where he asked for them, and otherwise in the next menu.
  static engine::Routine ShowWhatComes(engine::Outcome reply, engine::Wording title = RewardsShown().title,
                                       Dialog dialog = Dialog::Usual, engine::Callback<> closed = {});
  // What is on the list of rewards/arrivals.h already, and leaves it once it can be read. With nothing to
  // show, `closed` is called at once. In a fight, and while a scene is loading, all is left to the next menu.
  static void Show(RewardsShown shown, Dialog dialog = Dialog::Usual, engine::Callback<> closed = {});
  static bool IsPending() { return Instance()->pending.On(); }
  static bool ShowNextArrivals();  // if anything has come: rewards/arrivals.h. For kit/arrivals_shown.h

 private:
  engine::Routine ClaimEquipment(Order order, engine::Token claim);

  engine::Block pending;
};

}  // namespace game::kit

// The equipment chests: keys, free openings, guarantees, and the opening itself. An opening is an order: its
// rewards are granted once, whether or not a screen still waits.
//
//   const ChestOrder order{ChestBox::Rare, 1, ChestPay::Key};
//   if (ChestManager::CanPay(order)) co_await chests.Open(order);
//   while (chests.ChestOpenInQueue() > 0) Play(chests.TakeNextShow());
#pragma once

#include <deque>

#include "game/state/rewards/reward_bonus.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "protocol/messages/home.h"

namespace game::ships {

enum class ChestBox { Rare, Mythical, Set };
ENUM_NAMES(ChestBox, Rare, Mythical, Set);
enum class ChestPay { Key, Gem, Video };

struct ChestOrder {
  ChestBox box = ChestBox::Rare;
  int count = 1;  // or 10
  ChestPay pay = ChestPay::Gem;
  int gems = 0;
  FIELDS(box, count, pay, gems);
};

// One chest, as "ShowChestOpenPopUp" plays it. The player owns all of it by then.
struct ChestShow {
  bool isNormalChest = true;  // the set chest plays as a mythical one
  ItemData mainReward = {};
  rewards::Rewards secondaryRewards = {};
  int number = 0;  // 1 to 10 of ten chests; 0 for a single one
};

class ChestManager {
 public:
  static constexpr const char *CHEST_RARE = "CR", *CHEST_MYTH = "CM", *LARCO = "LARCO", *LAMCO = "LAMCO";

  static ChestManager& Get();  // of the open account

  bool isSetOpened = false;         // a set chest was opened since the game's start
  engine::Event<> onChestRevealed;  // a show has reached its end

  // Keys, which are also granted and spent as RewardItem::KeyRare and KeyMyth.
  static int ChestRareCount();
  static int ChestMythCount();
  static void ChangeChestRareCount(int delta);
  static void ChangeChestMythCount(int delta);

  static int SecondsToVideo(ChestBox box);  // below 1: a video opens this chest
  static bool ChestRareAdAvailable() { return SecondsToVideo(ChestBox::Rare) < 1; }
  static bool ChestMythAdAvailable() { return SecondsToVideo(ChestBox::Mythical) < 1; }

  protocol::GachaSConfig GetData();  // all off until the server has told it
  bool EventOnline() { return GetData().ot; }

  // Chests until the guaranteed item: of the mythical chest, and the two of the set chest.
  int ChestsToMythical() const;
  std::pair<int, int> SetChestsToMythicalAndS() const;

  static bool CanPay(const ChestOrder& order);
  // Ends when the request does. After a reply in time its shows are queued.
  engine::Routine Open(ChestOrder order);
  int ChestOpenInQueue() const { return static_cast<int>(shows.size()); }
  ChestShow TakeNextShow();
  void ClearLastChestData() { shows.clear(); }

  // For an order that has been done, with the chaos cores that the server has added.
  void Take(const ChestOrder& order, const std::vector<ItemData>& items, int chaosCores, bool isAwaited);

 private:
  std::deque<ChestShow> shows;
  std::optional<protocol::GachaSConfig> DataS;
};

}  // namespace game::ships

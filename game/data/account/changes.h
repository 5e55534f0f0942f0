// Changes of the account's data that the server has not confirmed.
//
// Every write joins this queue and leaves it only when the server has confirmed it, so being offline, a lost
// reply and a killed game are all the same case. Each change keeps its transaction id, by which the server
// detects a resend: "Duplicate transaction" means that it was applied before. Changes that were never sent
// are merged with later ones of the same values, so a week of offline play is a short list.
//
// Orders (orders.h) stand beside them. An order's price is a change on hold: the player no longer has it, and
// the server hears of it once the order is done.
#pragma once

#include <deque>

#include "engine/object/class_info.h"
#include "game/data/account/orders.h"

namespace game {

using engine::Json;

struct Change {
  std::string c;              // the write: protocol::kAddNumbers, kSetNumbers, kSetTexts or kAddPlays
  std::string des;            // what kind of write it is, for the server
  std::optional<int> t = {};  // why gems changed
  Json d = {};                // by key; of plays, a list
  int64_t heldFor = 0;        // the order whose price it is; 0: the server may hear of it
  bool sent = false;          // the server may have it, so it must not be merged any more
  // The server's balance does not cover it. The player has had its worth, so it is paid as soon as he can.
  bool isOwed = false;
  int64_t tId = 0;

  std::string Message() const;
  bool Touches(const std::string& key) const { return d.IsMap() && d.Find(key); }
  bool SharesValueWith(const Change& other) const;
  bool IsCost() const;
};

class LocalBehaviourCaching {
 public:
  // Queues a change and returns its transaction id.
  int64_t Add(Change change);
  // A transaction id that this account has not used, even if the device's clock was set back.
  int64_t NewId();
  bool Remove(int64_t tId);
  Change* Find(int64_t tId);
  bool Empty() const;  // the server has been told all that it takes now, and nothing waits for its answer
  const std::deque<Change>& All() const { return changes; }  // in the order in which they are sent
  std::deque<Change>& All() { return changes; }

  // The player's value of a number: what the server has `told`, with the pending changes applied. Those that
  // were sent may be in it already, if only their confirmation was lost: then what was `seen` last decides.
  // If no number of done changes explains that, another device has changed the value too: then it is the
  // least that the player can have, so that nothing is spent twice.
  double OnTopOf(const std::string& key, double told, double seen) const;
  bool Changes(const std::string& code, const std::string& key) const;
  // The net change of one number: GoldChanged() is Sum("gold").
  double Sum(const std::string& key) const;
  int GoldChanged() const { return static_cast<int>(Sum("gold")); }
  int GemChanged() const { return static_cast<int>(Sum("crystal")); }

  // The server has told these values: what only grows never falls behind them (rising_values.h).
  void RaiseTo(const Json& values);

  // Changes that the server has rejected; kept until its values have been read again.
  std::vector<Change> refused;

  std::vector<Order> orders;  // oldest first
  std::vector<Told> reports;  // oldest first
  Order* FindOrder(int64_t id);

  Json Save() const;
  void Load(const Json& from);  // throws JsonError

 private:
  std::deque<Change> changes;
  int64_t last = 0;  // the last transaction id
};

}  // namespace game

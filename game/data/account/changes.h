// Changes of the account's data that the server has not confirmed.
//
// Every write joins this queue and leaves it only when the server has confirmed it, so being offline, a lost
// reply and a killed game are all the same case. Each change keeps its transaction id, by which the server
// detects a resend: "Duplicate transaction" means that it was applied before. Changes that were never sent
// are merged with later ones of the same values, so a week of offline play is a short list.
#pragma once

#include <deque>

#include "engine/object/class_info.h"

namespace game {

using engine::Json;

struct Change {
  std::string c;    // the message's code: "s" adds to numbers, "u" sets numbers, "v" texts, "as0" plays
  std::string des;  // what kind of write it is, for the server
  std::optional<int> t = {};  // why gems changed
  Json d = {};                // by key; of plays, a list
  // A synchronous write: it is not applied locally until the server has confirmed it.
  bool waits = false;
  bool sent = false;  // the server may have it, so it must not be merged any more
  int64_t tId = 0;

  std::string Message() const;
  bool Touches(const std::string& key) const { return d.IsMap() && d.Find(key); }
  bool SharesValueWith(const Change& other) const;
};

class LocalBehaviourCaching {
 public:
  // Queues a change and returns its transaction id.
  int64_t Add(Change change);
  // A transaction id that this account has not used, even if the device's clock was set back.
  int64_t NewId();
  bool Remove(int64_t tId);
  Change* Find(int64_t tId);
  bool Empty() const { return changes.empty(); }
  const std::deque<Change>& All() const { return changes; }  // in the order in which they are sent
  std::deque<Change>& All() { return changes; }

  // The player's value of a number: the server's `value` with the pending changes applied.
  double OnTopOf(const std::string& key, double value) const;
  bool Changes(const std::string& code, const std::string& key) const;
  // The net change of one number: GoldChanged() is Sum("gold").
  double Sum(const std::string& key) const { return OnTopOf(key, 0); }
  int GoldChanged() const { return static_cast<int>(Sum("gold")); }
  int GemChanged() const { return static_cast<int>(Sum("crystal")); }

  // Changes that the server has rejected; kept until its values have been read again.
  std::vector<Change> refused;

  Json Save() const;
  void Load(const Json& from);  // throws JsonError
  // Appends a change from another queue. False if it is here already.
  bool Append(const Change& change);

 private:
  std::deque<Change> changes;
  int64_t last = 0;  // the last transaction id
};

}  // namespace game

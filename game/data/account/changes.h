// Changes of the account's data that the server has not confirmed.
//
// Whatever is written joins this list and leaves it only when the server has said that it is done, so being
// offline, a lost answer and a killed game are all the same case. Every change keeps its number, by which the
// server knows it again: "Duplicate transaction" means that it was done before. Changes that were never sent
// take in later ones of the same values, so a week of play offline is a short list.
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
  // Does not count before the server has confirmed it, since somebody waits for that.
  bool waits = false;
  bool sent = false;  // the server may know it: it stays as it is
  int64_t tId = 0;

  std::string Message() const;
  bool Touches(const std::string& key) const { return d.IsMap() && d.Find(key); }
  bool SharesValueWith(const Change& other) const;
};

class LocalBehaviourCaching {
 public:
  // Gives the number under which it is confirmed.
  int64_t Add(Change change);
  // A number that this account has not used, also after the device's clock was set back.
  int64_t NewId();
  bool Remove(int64_t tId);
  Change* Find(int64_t tId);
  bool Empty() const { return changes.empty(); }
  const std::deque<Change>& All() const { return changes; }  // in the order in which they are sent
  std::deque<Change>& All() { return changes; }

  // What the player has, when the server's value of a number is this.
  double OnTopOf(const std::string& key, double value) const;
  bool Changes(const std::string& code, const std::string& key) const;
  // The net change of one number: GoldChanged() is Sum("gold").
  double Sum(const std::string& key) const { return OnTopOf(key, 0); }
  int GoldChanged() const { return static_cast<int>(Sum("gold")); }
  int GemChanged() const { return static_cast<int>(Sum("crystal")); }

  // Those that the server will never do, until its own values have been read again.
  std::vector<Change> refused;

  Json Save() const;
  void Load(const Json& from);  // throws JsonError
  // One of another list comes behind these. False if it is here already.
  bool Append(const Change& change);

 private:
  std::deque<Change> changes;
  int64_t last = 0;  // id
};

}  // namespace game

// Saves: what a player must not lose.
//
//   Save save(account, {{"user", 3}, {"inventory", 1}});           kinds with the version that is written now
//   if (auto saved = save.Load()) user = ReadAs<User>(saved->Find("user")->data);
//   save.Store({{"user", ToJson(user)}, {"inventory", ToJson(inventory)}});
//
// Kinds of one Save agree: they are written together under one number, and the newest set that is whole is
// read. What can't be read is kept under another name and reported by Files::damaged; then the set before it
// counts.
#pragma once

#include "engine/file/files.h"
#include "engine/value/json.h"

namespace engine {

class Save {
 public:
  struct Part {
    Json data;
    int version = 0;  // the one it was written with
  };
  using Parts = OrderedMap<std::string, Part>;

  // Without an account it belongs to the device.
  Save(std::string account, OrderedMap<std::string, int> kinds);

  // Nothing if there is no save. Kinds that the game did not have then are missing.
  std::optional<Parts> Load();
  // All kinds at once. The outcome is true when they are on the disk.
  Outcome Store(const OrderedMap<std::string, Json>& parts);

  // Where a kind lies in the data folder.
  std::string FileOf(const std::string& kind) const;

 private:
  struct Copy;
  void SetAside(const std::string& file, const std::string& why);

  std::string account;
  OrderedMap<std::string, int> kinds;
  int64_t number = -1;  // of the last set; negative: not looked yet
};

}  // namespace engine

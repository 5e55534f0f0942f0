// Saves: what a player must not lose.
//
//   Save save(account, {{"user", 3}, {"inventory", 1}});      kinds with the version that is written now
//   if (auto saved = save.Load()) user = ReadAs<User>(saved->Find("user")->data);
//   save.Store({{"user", ToJson(user)}, {"inventory", ToJson(inventory)}});
//
// The kinds (files) of one Save are consistent: they are written together under one sequence number, and the
// newest complete set is loaded. A corrupt file is renamed and noted in Files::damaged; the previous set is
// then loaded.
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

  // With an empty account the save belongs to the device.
  Save(std::string account, OrderedMap<std::string, int> kinds);

  // nullopt if there is no save. Kinds added to the game after it was written are missing.
  std::optional<Parts> Load();
  // All kinds at once. The outcome is that of Files::Write.
  Outcome Store(const OrderedMap<std::string, Json>& parts);

  // Deletes what every account has saved here. The device's own saves stay.
  static void DeleteAccounts();

  // The path of a kind's file in the data folder.
  std::string FileOf(const std::string& kind) const;

 private:
  struct Copy;
  using Copies = OrderedMap<std::string, std::vector<Copy>>;  // the readable files of each kind

  Copies ReadCopies() const;
  static const Copy* Find(const Copies& copies, const std::string& kind, int64_t wanted);
  bool IsWhole(const Copies& copies, int64_t wanted) const;
  Parts Restore(const Copies& copies, int64_t wanted) const;  // moves its files to their places

  std::string account;
  OrderedMap<std::string, int> kinds;
  int64_t number = -1;  // sequence number of the last set; negative: not read yet
};

}  // namespace engine

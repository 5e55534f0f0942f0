// The open account: its data as the player sees it, and the changes that the server has not confirmed.
//
// It is opened on first use, from this device's save, and closed at log-out. Data and pending changes are
// saved together, so they are consistent after a crash: the balance is that of the last finished write, and
// the pending changes are exactly what the server lacks. Use DataManager to read and change values.
#pragma once

#include "engine/file/save.h"
#include "engine/object/scoped.h"
#include "game/data/account/account_information.h"
#include "game/data/account/changes.h"

namespace game {

class AccountData : public engine::Referable {
 public:
  static AccountData& Now();
  // Closes the open account; the next one is opened on first use.
  static void Close() { engine::EndScope(engine::Scope::Account); }

  AccountData();
  ~AccountData() override { Keep(); }

  std::string id;             // this device's until its first guest has logged in
  const std::string savedAs;  // the name of its saves: the first guest goes on in those of the device
  // Its data has been loaded, from the server or from this device, and the game may go on with it.
  bool applied = false;
  bool online = false;    // the server can be reached now
  int64_t payingFor = 0;  // the order for which all that is spent now is put on hold

 private:
  engine::OrderedMap<std::string, Json> user, inventory;  // the two saves, as they are stored

 public:
  Json::Map& numbers;
  Json::Map& texts;
  Json::Map& assets;  // extra data of the login reply, and records: account_record.h
  Json::Map& items;   // of the inventory, by id
  engine::OrderedMap<std::string, Json::Map> groups;
  LocalBehaviourCaching changes;

  // Whether this save was begun before any login here: it is nobody's yet, and is not sent to the server. It
  // becomes the first guest's if he is new to the server. If he is known there, the save is left aside.
  bool IsNobodys() const;
  void BecomeFirstGuests();

  bool CanPay(const Change& owed) const;  // from the balances as they are, with all that is still to be paid

  void Changed() { changed = true; }  // marks it dirty: it is saved within a moment
  void ItemsChanged() { changed = itemsChanged = true; }
  engine::Outcome Keep();  // saves now; the outcome is that of Files::Write
  // The server hears of a change after the write that holds it: a killed game could do it again, or give its
  // id to another. That write begins when this is first asked for it.
  bool IsOnDisk(std::optional<engine::Outcome>& write);
  // The writes that note which changes and reports are sent. At first, that of what was read.
  std::optional<engine::Outcome> changesNoted, reportsNoted;
  void Forget();  // deletes all of it, on the disk too
  // Deletes the saves of every account on this device. The open one goes on, and is saved again as it
  // changes.
  static void ClearAllDatas() { engine::Save::DeleteAccounts(); }

 private:
  void ReadUser(const engine::Save::Parts& parts);

  engine::Save userSave, inventorySave;
  engine::Outcome stored;
  bool changed = false, itemsChanged = false;
};

}  // namespace game

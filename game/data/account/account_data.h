// The open account: its data as the player sees it, and the changes that the server has not confirmed.
//
// It is opened when somebody first asks for it, with what this device kept of it, and closed at log-out. Both
// parts are kept together, so after a kill they agree: the balance is that of the last finished write, and
// what the server still has to hear is exactly what is missing there. Reading and changing values is for
// DataManager.
#pragma once

#include "engine/file/save.h"
#include "engine/object/scoped.h"
#include "game/data/account/account_information.h"
#include "game/data/account/changes.h"

namespace game {

class AccountData : public engine::Referable {
 public:
  static AccountData& Now();
  // Closes the open account; the next one is opened when somebody asks for it.
  static void Close() { engine::EndScope(engine::Scope::Account); }

  explicit AccountData(std::string id = AccountInfomation::CurrentID());
  ~AccountData() override { Keep(); }

  const std::string id;
  // Its data is there, from the server or from this device, and the game may go on with it.
  bool applied = false;
  bool fromServer = false;  // in this run
  bool online = false;      // the server can be reached now

 private:
  engine::OrderedMap<std::string, Json> user, inventory;  // what is kept, as it is kept

 public:
  Json::Map& numbers;
  Json::Map& texts;
  Json::Map& assets;  // whatever else the server tells at the login
  Json::Map& files;   // the names of its other files, each with its sort: account_file.h
  Json::Map& items;   // of the inventory, by id
  engine::OrderedMap<std::string, Json::Map> groups;
  LocalBehaviourCaching changes;

  void Changed() { changed = true; }  // it is kept within a moment
  void ItemsChanged() { itemsChanged = true; }
  engine::Outcome Keep();  // now; it ends when numbers, texts and changes are on the disk
  void Forget();           // all of it, on the disk too
  // What was done before it was known whose account this is: all of it becomes this one's.
  void TakeOver(const AccountData& other);

 private:
  void ReadUser(const engine::Save::Parts& parts);

  engine::Save userSave, inventorySave;
  engine::Outcome stored;
  bool changed = false, itemsChanged = false;
};

}  // namespace game

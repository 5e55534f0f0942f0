// The game's own tables in assets/config/, each read once into a record with FIELDS.
#pragma once

#include <any>
#include <map>
#include <typeindex>

#include "protocol/messages/mail.h"
#include "protocol/record.h"

namespace standin {

// A reward as these tables write it.
struct TableReward {
  std::string rewardItem;
  int amount = 0;
  FIELDS(rewardItem, amount);
  operator protocol::Gift() const { return {rewardItem, amount}; }
};

class Tables {
 public:
  explicit Tables(std::string assets) : assets(std::move(assets)) {}

  // Throws std::runtime_error if the file is missing or does not fit T.
  template <class T>
  const T& Get(const std::string& name) {
    std::any& table = tables[{name, typeid(T)}];
    try {
      if (!table.has_value()) table = protocol::Read<T>(Load(name));
    } catch (const engine::JsonError& e) {
      throw std::runtime_error(e.what());  // the server's fault, not the request's
    }
    return *std::any_cast<T>(&table);
  }

 private:
  engine::Json Load(const std::string& name) const;

  const std::string assets;
  std::map<std::pair<std::string, std::type_index>, std::any> tables;
};

}  // namespace standin

// Claims that were paid here and that no read of the server has listed yet. They are kept in the account's
// data, so that a report that was lost can go out again, and its reward is never paid twice.
#pragma once

#include <functional>

#include "game/data/account/account_data.h"
#include "protocol/record.h"

namespace game::rewards {

// `Id` names a claim: a row's index, or a mail's id.
template <class Id = int>
class UnlistedClaims {
 public:
  struct Claim {
    Id id{};
    int64_t round = 0;  // what it belongs to, if anything: a season's number, or a round's end
    FIELDS(id, round);
  };
  explicit UnlistedClaims(const std::string& name) : key("unlistedClaims." + name) {}

  void Add(Claim claim) const {
    std::vector<Claim> claims = Load();
    claims.push_back(std::move(claim));
    Save(claims);
  }

  std::vector<Id> All() const {
    std::vector<Id> ids;
    for (const Claim& claim : Load()) ids.push_back(claim.id);
    return ids;
  }

  // Forgets those that a read has listed or whose round is over, and gives the others.
  std::vector<Id> Remaining(const std::function<bool(const Claim&)>& isSettled) const {
    if (std::vector<Claim> claims = Load(); std::erase_if(claims, isSettled) > 0) Save(claims);
    return All();
  }

 private:
  std::vector<Claim> Load() const {
    const engine::Json* kept = AccountData::Now().assets.Find(key);
    return kept ? protocol::Read<std::vector<Claim>>(*kept) : std::vector<Claim>();
  }
  void Save(const std::vector<Claim>& claims) const {
    AccountData::Now().assets[key] = protocol::Write(claims);
    AccountData::Now().Changed();
  }

  const std::string key;
};

// The server never takes a claim back, so it hears of one only once what this tick grants for it is on the
// disk. Reports go out in the order of their calls.
void ReportOnceKept(std::function<void()> report);

}  // namespace game::rewards

/*
 * Keeps a list of claims for each name under its own key in the account's data; Add appends to it,
 * and Remaining drops what is settled and tells what is left.
 */
#include "game/state/liveops/claims/unlisted_claims.h"

#include "game/data/account/account_data.h"
#include "protocol/record.h"

namespace game::liveops {
namespace {

struct KeptClaim {
  int index = 0;
  int64_t round = 0;
  FIELDS(index, round);
};

std::vector<KeptClaim> LoadClaims(const std::string& key) {
  const engine::Json* kept = AccountData::Now().assets.Find(key);
  return kept ? protocol::Read<std::vector<KeptClaim>>(*kept) : std::vector<KeptClaim>();
}
void SaveClaims(const std::string& key, const std::vector<KeptClaim>& claims) {
  AccountData::Now().assets[key] = protocol::Write(claims);
  AccountData::Now().Changed();
}

}  // namespace

void UnlistedClaims::Add(Claim claim) const {
  std::vector<KeptClaim> claims = LoadClaims(key);
  // Duplicates are not looked for: a claim added twice comes back twice.
  claims.push_back({claim.index, claim.round});
  SaveClaims(key, claims);
}

std::vector<int> UnlistedClaims::Remaining(const std::function<bool(const Claim&)>& isSettled) const {
  std::vector<KeptClaim> claims = LoadClaims(key);
  const auto mayGo = [&](const KeptClaim& kept) { return isSettled({kept.index, kept.round}); };
  // Saved only if something went, so that a read that settles nothing does not mark the account as
  // changed.
  if (std::erase_if(claims, mayGo) > 0) SaveClaims(key, claims);
  std::vector<int> indices;
  for (const KeptClaim& kept : claims) indices.push_back(kept.index);
  return indices;
}

}  // namespace game::liveops

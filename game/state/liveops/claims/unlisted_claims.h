// Claims that were paid here and that no read of the server has listed yet. They are kept in the account's
// data, so that a report that was lost can go out again, and its reward is never paid twice.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace game::liveops {

class UnlistedClaims {
 public:
  struct Claim {
    int index = 0;
    int64_t round = 0;  // what it belongs to: a season's number, or a round's end
  };
  explicit UnlistedClaims(const std::string& name) : key("unlistedClaims." + name) {}

  void Add(Claim claim) const;
  // Forgets those that a read has listed or whose round is over, and gives the indices of the others.
  std::vector<int> Remaining(const std::function<bool(const Claim&)>& isSettled) const;

 private:
  const std::string key;
};

}  // namespace game::liveops

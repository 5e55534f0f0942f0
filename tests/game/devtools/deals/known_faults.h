// What fails today, by deal. The list only shrinks: what is on it and passes fails too.
#pragma once

#include <map>
#include <set>
#include <string>

namespace game::deals {

// clang-format off
inline const std::map<std::string, std::set<std::string>> kKnownFaults{
    {"a daily video", {"the request is lost", "killed at the tap", "killed with the request on its way"}},
    {"a day of the login week", {"killed at the tap"}},
};
// clang-format on

}  // namespace game::deals

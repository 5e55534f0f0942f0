// What fails today, by deal. The list only shrinks: what is on it and passes fails too.
#pragma once

#include <map>
#include <set>
#include <string>

namespace game::deals {

// clang-format off
inline const std::map<std::string, std::set<std::string>> kKnownFaults{
    {"a boss", {"killed with the request on its way"}},
    {"a boss's three-star prize", {"killed with the request on its way"}},
    {"a campaign stage", {"killed with the request on its way"}},
    {"a daily reward of the arena", {"killed with the request on its way"}},
    {"a daily video", {"killed with the request on its way"}},
    {"a friend's energy", {"killed with the request on its way"}},
    {"a gift code", {"the reply is lost", "killed with the reply on its way"}},
    {"a heroic stage", {"killed with the request on its way"}},
    {"a heroic win", {"killed with the request on its way"}},
    {"a level of an item", {"the reply is lost", "killed with the reply on its way"}},
    {"a level of an item and a level of another item", {"nothing happens"}},
    {"a level of another item", {"the reply is lost", "killed with the reply on its way"}},
    {"a level of the battle pass", {"the reply is lost", "killed with the reply on its way"}},
    {"a level of the battle pass and energy for gems", {"nothing happens"}},
    {"a level of the first ship and a level of a drone", {"nothing happens"}},
    {"a level of the first ship and a level of the second ship", {"nothing happens"}},
    {"a pack for money", {"killed with the request on its way"}},
    {"a protected station offline", {"the reply is lost", "killed with the request on its way", "killed with the reply on its way"}},
    {"a rare chest for a key", {"the reply is lost", "killed with the reply on its way", "tapped twice"}},
    {"a rare chest for gems", {"the reply is lost", "killed with the reply on its way", "tapped twice"}},
    {"a rare chest for gems and energy for gems", {"nothing happens"}},
    {"a reward of the heroic pass", {"killed with the request on its way"}},
    {"a run of Survivor", {"killed with the request on its way"}},
    {"a run of Survivor offline", {"the reply is lost", "killed with the request on its way", "killed with the reply on its way"}},
    {"a set chest", {"the reply is lost", "killed with the reply on its way", "tapped twice"}},
    {"a spin that the quests count", {"killed with the request on its way"}},
    {"a stage with socks", {"killed with the request on its way"}},
    {"a stage with socks offline", {"the reply is lost", "killed with the request on its way", "killed with the reply on its way"}},
    {"a station", {"killed with the request on its way"}},
    {"a sweep", {"the reply is lost", "killed with the request on its way", "killed with the reply on its way"}},
    {"all friends' energy", {"killed with the request on its way"}},
    {"an achievement", {"killed with the reply on its way"}},
    {"an arena match", {"killed with the request on its way"}},
    {"an item for spent gems", {"killed with the request on its way"}},
    {"an item of the battle pass", {"killed with the request on its way"}},
    {"an item of the daily store", {"the reply is lost", "killed with the reply on its way"}},
    {"an item of the daily store and a rare chest for gems", {"nothing happens"}},
    {"an item of the mythical wheel", {"killed with the request on its way"}},
    {"five mails with an item each", {"killed with the request on its way", "killed with the reply on its way"}},
    {"gold of the challenge shop", {"the reply is lost", "killed with the reply on its way"}},
    {"recipes of the daily store", {"the reply is lost", "killed with the reply on its way"}},
    {"recycling", {"the reply is lost", "killed with the reply on its way"}},
    {"talent cores for money", {"killed with the request on its way"}},
    {"ten mythical chests", {"the reply is lost", "killed with the reply on its way", "tapped twice"}},
    {"the first purchase's reward", {"the reply is lost", "killed with the reply on its way"}},
};
// clang-format on

}  // namespace game::deals

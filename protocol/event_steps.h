// What the events' milestones ask for. Their replies tell only how each stands, so both sides know these.
#pragma once

#include <array>

namespace protocol {

constexpr std::array kPurchaseDollars{1, 5, 10, 20, 50, 100};

// By tab.
constexpr std::array kMainStageProducts{"mainstage499", "mainstage999", "mainstage1499"};
constexpr std::array<std::array<int, 6>, 3> kRewardRequired{
    {{5, 10, 15, 20, 25, 30}, {35, 40, 45, 50, 55, 60}, {65, 70, 75, 80, 85, 90}}};

constexpr std::array kUserLevelProducts{"reachlv999", "reachlv1999"};
constexpr std::array kLevelRequired{5, 7, 10, 13, 15, 20, 25, 30, 35, 40};

}  // namespace protocol

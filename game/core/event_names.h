// Names of the events that GameEventManager carries. A name may stand for an event without an argument, one
// with a number and one with a text at once; these are three events. Each room lists its own names; these are
// the ones that cross from battles to screens.
#pragma once

namespace game {

namespace KtCommonDatas {
inline constexpr const char EnterTurn[] = "EnterTurn";                    // a wave begins
inline constexpr const char RefreshSlotsUI[] = "RefreshSlotsUI";          // redraw the equipped items
inline constexpr const char RefreshInventoryUI[] = "RefreshInventoryUI";  // with a number
}  // namespace KtCommonDatas

namespace EventString {
inline constexpr const char PausedGameplay[] = "PausedGameplay";
inline constexpr const char ResumedGameplay[] = "ResumedGameplay";
// With a text: the sender's id.
inline constexpr const char FriendChat[] = "chatFRNoti";
}  // namespace EventString

}  // namespace game

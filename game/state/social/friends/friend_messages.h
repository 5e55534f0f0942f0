// Friends, friend requests and gifts of energy. Each Send is false if the socket is not open.
#pragma once

#include "game/state/social/chat/chat_messages.h"

namespace game::social {

using protocol::FriendInfo;

constexpr int kEnergyOfGift = 2;

struct FriendEvents {
  engine::Event<> onFriendListAction;  // FriendInfomation::Friends is new
  engine::Event<const std::vector<protocol::FriendRequestInfo>&> onRequestFriendListAction;
};
FriendEvents& FriendNews();

namespace FriendInfomation {
std::vector<FriendInfo>& Friends();  // as last received; asked for after every login
bool AreKnown();                     // a list has been received
FriendInfo* Find(const std::string& id);
inline bool IsFriend(const std::string& id) { return Find(id); }
int GetAllEnergy();                                // of the gifts that wait
std::string OfflineText(const std::string& time);  // "3-h" is "Offline 3h ago"
}  // namespace FriendInfomation

namespace ChatWSExtension {
// Asks until the list has come. Each call begins anew: a list that is on its way already may be older.
void SendGetFriendList();
bool SendInvite(const std::string& id);
bool SendAcceptFriendRequest(const std::string& id);
bool SendRejectFriendRequest(const std::string& id);

// These also mark the gifts as given or taken in the friend list. Whoever takes one grants its energy in the
// same tick; then a killed game has both or neither.
bool SendGiftEnergyRequest(const std::string& id);
void SendReceiveEnergyRequest(const std::string& id);
void SendAndRecvAllEnergyRequest();  // names each gift: the server may hold some that the player has not seen
}  // namespace ChatWSExtension

}  // namespace game::social

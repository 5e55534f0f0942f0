#include "game/state/social/friends/friend_messages.h"

#include <set>

#include "engine/object/component.h"
#include "engine/object/scoped.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/net/session/replies.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/social/chat/player_texts.h"

namespace game::social {
namespace {

struct FriendCache {
  std::vector<FriendInfo> friends;
  // A list that was asked for before a gift was taken still offers it, and must not pay it again.
  int listsAwaited = 0;
  std::set<std::string> takenMeanwhile;
};
engine::Scoped<FriendCache> friendCache(engine::Scope::Account);
engine::Scoped<FriendEvents> friendEvents(engine::Scope::App);

void MarkGiftAsTaken(FriendInfo& from) {
  if (!std::exchange(from.re, true) && friendCache->listsAwaited > 0)
    friendCache->takenMeanwhile.insert(from.u);
}

const OnPush<protocol::GetFriendList> getFriendListRes([](const protocol::FriendInfoArray& list) {
  FriendCache& cache = *friendCache;
  cache.friends = list.arr;
  for (FriendInfo& one : cache.friends) {
    one.n = PlayerName(one.n, one.u), one.t = CleanText(one.t);
    one.re |= cache.takenMeanwhile.contains(one.u);
  }
  cache.listsAwaited = std::max(0, cache.listsAwaited - 1);
  if (cache.listsAwaited == 0) cache.takenMeanwhile.clear();
  FriendNews().onFriendListAction.Raise();
});

const OnPush<protocol::GetFriendRequestList> getFriendRequestList([](protocol::FriendRequestInfoArray list) {
  for (protocol::FriendRequestInfo& one : list.arr) one.n = PlayerName(one.n, one.u);
  FriendNews().onRequestFriendListAction.Raise(list.arr);
});

const OnPush<protocol::GetProfileUserByID> getSearchInfoRes([](protocol::SearchUserInfo found) {
  engine::LogInfo(ForLog(protocol::Write(found).Write()));
  found.p.n = PlayerName(found.p.n, found.p.id);
  FriendNews().onShowSearchUserAction.Raise(found);
});

}  // namespace

class FriendListReader : public engine::Component {
 public:
  void Created() override { WebSocketManager::Get().OnLoginDoneEvent.Add(this, &FriendListReader::Read); }

 private:
  void Read() {
    friendCache->listsAwaited = 0;  // what the last connection was asked is not answered any more
    ChatWSExtension::SendGetFriendList();
  }
};
DESCRIBE(FriendListReader);

FriendEvents& FriendNews() { return *friendEvents; }

namespace FriendInfomation {

std::vector<FriendInfo>& Friends() { return friendCache->friends; }

FriendInfo* Find(const std::string& id) {
  const auto found = std::ranges::find(Friends(), id, &FriendInfo::u);
  return found == Friends().end() ? nullptr : &*found;
}

int GetAllEnergy() {
  return kEnergyOfGift * static_cast<int>(std::ranges::count(Friends(), false, &FriendInfo::re));
}

std::string OfflineText(const std::string& time) {
  const std::vector<std::string> parts = engine::Split(time, "-");
  return parts.size() < 2 || parts[1] == "a" ? "Offline" : "Offline " + parts[0] + parts[1] + " ago";
}

}  // namespace FriendInfomation

namespace ChatWSExtension {

bool SendGetFriendList() {
  const bool sent = Send(protocol::GetFriendList{});
  friendCache->listsAwaited += sent;
  return sent;
}
bool SendGetFriendRequestList() { return Send(protocol::GetFriendRequestList{}); }
bool SendGetProfileUserByID(const std::string& id) { return Send(protocol::GetProfileUserByID{id}); }
bool SendInvite(const std::string& id) { return Send(protocol::InviteFriend{id}); }
bool SendAcceptFriendRequest(const std::string& id) { return Send(protocol::AcceptFriendRequest{id}); }
bool SendRejectFriendRequest(const std::string& id) { return Send(protocol::RejectFriendRequest{id}); }

bool SendGiftEnergyRequest(const std::string& id) {
  if (FriendInfo* to = FriendInfomation::Find(id)) to->se = true;
  return Send(protocol::GiftEnergy{id});
}

bool SendReceiveEnergyRequest(const std::string& id) {
  if (!Send(protocol::ReceiveEnergy{id})) return false;
  if (FriendInfo* from = FriendInfomation::Find(id)) MarkGiftAsTaken(*from);
  return true;
}

bool SendAndRecvAllEnergyRequest() {
  for (FriendInfo& one : FriendInfomation::Friends()) one.se = true;
  if (!Send(protocol::SendAndRecvAllEnergy{})) return false;
  for (FriendInfo& one : FriendInfomation::Friends()) MarkGiftAsTaken(one);
  return true;
}

}  // namespace ChatWSExtension
}  // namespace game::social

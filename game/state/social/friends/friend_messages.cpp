#include "game/state/social/friends/friend_messages.h"

#include "engine/object/scoped.h"
#include "engine/text/texts.h"
#include "engine/value/text.h"
#include "game/net/session/ask_until_told.h"
#include "game/state/social/chat/player_texts.h"

namespace game::social {
namespace {

engine::Scoped<std::vector<FriendInfo>> friends(engine::Scope::Account);
engine::Scoped<bool> areKnown(engine::Scope::Account);
engine::Scoped<FriendEvents> friendEvents(engine::Scope::App);
engine::Scoped<engine::RunningRoutine> readingList(engine::Scope::App);

// The next list shows that the server has heard of a taken gift. What a later one offers is another gift.
engine::Routine ReadOnceTold() {
  co_await engine::Until([] { return !Reports::AreAnyDue(); });
  while (!co_await Ask(protocol::GetFriendList{})) co_await UntilWorthAsking();
}

const OnReply<protocol::GetFriendList> getFriendListRes([](const auto&, const auto& list) {
  *friends = list.arr, *areKnown = true;
  for (FriendInfo& one : *friends) one.n = PlayerName(one.n, one.u), one.t = CleanText(one.t);
  // A list that was on its way when a gift was taken still offers it. The next day's offers a new one.
  Unlisted<protocol::ReceiveEnergy>([](const auto& told, int64_t day) {
    FriendInfo* from = FriendInfomation::Find(told.u);
    return !from || day != Reports::RoundOfToday() || std::exchange(from->re, true);
  });
  FriendNews().onFriendListAction.Raise();
});

const OnReply<protocol::GetFriendRequestList> getFriendRequestList([](const auto&, auto list) {
  for (protocol::FriendRequestInfo& one : list.arr) one.n = PlayerName(one.n, one.u);
  FriendNews().onRequestFriendListAction.Raise(list.arr);
});

const ReadEachDay<protocol::GetFriendList> newGifts(&ChatWSExtension::SendGetFriendList);

// What no list has shown as taken goes out again before the next one, which may come only tomorrow.
const AfterLogin tellAgain(LoginRead::Others, [] {
  Unlisted<protocol::ReceiveEnergy>([](const auto&, int64_t) { return false; });
});

bool Give(const std::string& id) {
  const bool sent = ChatWSExtension::Send(protocol::GiftEnergy{id});
  if (FriendInfo* to = FriendInfomation::Find(id); to && sent) to->se = true;
  return sent;
}

}  // namespace

FriendEvents& FriendNews() { return *friendEvents; }

namespace FriendInfomation {

std::vector<FriendInfo>& Friends() { return *friends; }
bool AreKnown() { return *areKnown; }

FriendInfo* Find(const std::string& id) {
  const auto found = std::ranges::find(Friends(), id, &FriendInfo::u);
  return found == Friends().end() ? nullptr : &*found;
}

int GetAllEnergy() {
  return kEnergyOfGift * static_cast<int>(std::ranges::count(Friends(), false, &FriendInfo::re));
}

std::string OfflineText(const std::string& time) {
  const std::vector<std::string> parts = engine::Split(time, "-");
  const bool isTold = parts.size() == 2 && (parts[1] == "m" || parts[1] == "h" || parts[1] == "d");
  return isTold ? engine::Texts::Of("friends-offline-" + parts[1], parts[0])
                : engine::Texts::Of("friends-offline");
}

}  // namespace FriendInfomation

namespace ChatWSExtension {

void SendGetFriendList() {
  readingList->Stop();
  *readingList = engine::App().Keep(ReadOnceTold());
}

bool SendInvite(const std::string& id) { return Send(protocol::InviteFriend{id}); }
bool SendAcceptFriendRequest(const std::string& id) { return Send(protocol::AcceptFriendRequest{id}); }
bool SendRejectFriendRequest(const std::string& id) { return Send(protocol::RejectFriendRequest{id}); }

bool SendGiftEnergyRequest(const std::string& id) {
  const bool sent = Give(id);
  if (readingList->Running()) SendGetFriendList();  // the list on its way may not show it
  return sent;
}

void SendReceiveEnergyRequest(const std::string& id) {
  Report(protocol::ReceiveEnergy{id}, Reports::RoundOfToday());
  if (FriendInfo* from = FriendInfomation::Find(id)) from->re = true;
  ChatWSExtension::SendGetFriendList();
}

void SendAndRecvAllEnergyRequest() {
  for (const FriendInfo& one : FriendInfomation::Friends()) {
    Give(one.u);  // also if the list says that he has one: it may be yesterday's
    if (!one.re) SendReceiveEnergyRequest(one.u);
  }
  ChatWSExtension::SendGetFriendList();
}

}  // namespace ChatWSExtension
}  // namespace game::social

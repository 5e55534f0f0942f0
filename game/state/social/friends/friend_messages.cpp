#include "game/state/social/friends/friend_messages.h"

#include "engine/object/scoped.h"
#include "engine/text/texts.h"
#include "engine/value/text.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/account_record.h"
#include "game/net/session/ask_until_told.h"
#include "game/state/social/chat/player_texts.h"

namespace game::social {
namespace {

engine::Scoped<std::vector<FriendInfo>> friends(engine::Scope::Account);
engine::Scoped<bool> areKnown(engine::Scope::Account);
engine::Scoped<FriendEvents> friendEvents(engine::Scope::App);
engine::Scoped<engine::RunningRoutine> readingList(engine::Scope::App);

// Whose gifts were taken today, until a list shows it: the server may not have heard of it when it is asked.
// It is saved in one write with their energy.
struct TakenGifts {
  int64_t day = 0;
  std::vector<std::string> from;
  FIELDS(day, from);
};
const AccountRecord<TakenGifts> takenGifts("takenGifts");

TakenGifts TakenToday() {
  const int64_t today = TimeFromToGoogle::Instance()->Today().ToUnix();
  const TakenGifts taken = takenGifts.Get();
  return taken.day == today ? taken : TakenGifts{.day = today};
}

void MarkGiftAsTaken(FriendInfo& from) {
  if (std::exchange(from.re, true)) return;
  TakenGifts taken = TakenToday();
  taken.from.push_back(from.u);
  takenGifts.Set(taken);
}

// The next list shows that the server has heard of a taken gift. What a later one offers is another gift.
engine::Routine ReadOnceTold() {
  co_await engine::Until([] { return !Reports::AreAnyDue(); });
  while (!co_await Ask(protocol::GetFriendList{})) co_await UntilWorthAsking();
}

const OnReply<protocol::GetFriendList> getFriendListRes([](const auto&, const auto& list) {
  const TakenGifts taken = TakenToday();
  TakenGifts unheard{.day = taken.day};
  *friends = list.arr, *areKnown = true;
  for (FriendInfo& one : *friends) {
    one.n = PlayerName(one.n, one.u), one.t = CleanText(one.t);
    if (std::ranges::count(taken.from, one.u) > 0 && !std::exchange(one.re, true))
      unheard.from.push_back(one.u);
  }
  takenGifts.Set(unheard);
  Unlisted<protocol::ReceiveEnergy>(
      [&](const auto& told, int64_t) { return std::ranges::count(unheard.from, told.u) == 0; });
  if (!unheard.from.empty() && Reports::AreAnyDue()) ChatWSExtension::SendGetFriendList();
  FriendNews().onFriendListAction.Raise();
});

const OnReply<protocol::GetFriendRequestList> getFriendRequestList([](const auto&, auto list) {
  for (protocol::FriendRequestInfo& one : list.arr) one.n = PlayerName(one.n, one.u);
  FriendNews().onRequestFriendListAction.Raise(list.arr);
});

const ReadEachDay<protocol::GetFriendList> newGifts(&ChatWSExtension::SendGetFriendList);

// A lost report goes out again once a list lacks it. After a login, that list may come only tomorrow and
// offer a new gift. So today's reports go out again without it: as far as is known, no list has shown them.
const AfterLogin tellAgain(LoginRead::Others, [] {
  if (!TakenToday().from.empty())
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
  Report(protocol::ReceiveEnergy{id});
  if (FriendInfo* from = FriendInfomation::Find(id)) MarkGiftAsTaken(*from);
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

/*
 * Drives three lists through one kit::List: friends, friend requests and the result of a search by
 * id. Server news and clicks change the stored data and then call Redraw, which refreshes the list
 * if the tab concerned is open; the list calls back into Fill for its rows. tabCurrent decides
 * both how many rows there are and how each is filled, so it must be set before anything is drawn.
 * A private chat takes the place of the list and borrows chatContent; entering and leaving it
 * keeps the back stack and Chat().idFriendShare in step.
 */
#include "game/social/friends/chat_friend_content_ui.h"

#include "engine/tween/tween.h"
#include "engine/ui/label.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/core/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/ui/ui_extension.h"
#include "game/net/login/login.h"
#include "game/net/session/ask_until_told.h"
#include "game/social/chat/player_face.h"
#include "game/state/social/chat/player_texts.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/widgets/marks.h"
#include "game/ui/notices/second_tap.h"
#include "game/ui/notices/toasts.h"

namespace game::social {
namespace {

engine::Wording NameWithLevel(const std::string& name, int level) {
  return engine::Wording::Key("board-name-level", name, level);
}

// The time doubles as the state: an empty one means that the friend is online.
void ShowOnlineState(kit::View view, const std::string& offlineTime) {
  const bool isOnline = offlineTime.empty();
  view.SetText("Status", isOnline ? engine::Wording::Key("friends-online")
                                  : FriendInfomation::OfflineText(offlineTime));
  view.Get<engine::Label>("Status").color = engine::Palette::Of(isOnline ? "yes" : "faint");
}

}  // namespace

void ChatFriendContentUI::Created() {
  FriendEvents& news = FriendNews();
  news.onFriendListAction.Add(this, &ChatFriendContentUI::ShowFriendList);
  news.onRequestFriendListAction.Add(this, &ChatFriendContentUI::ShowRequestFriendList);
  GameEventManager::StartListeningStringEvent(EventString::FriendChat, this,
                                              &ChatFriendContentUI::ShowUnread);
}

// --- Tabs ---

// Tabs don't tell of a touch on the chosen one, which here leads back from a private chat.
void ChatFriendContentUI::Start() {
  kit::View(tabs->object)
      .Get<engine::Button>("Friend")
      .onClick.Add(this, &ChatFriendContentUI::HideChatFriendUI);
}

void ChatFriendContentUI::ShowFriendTab() {
  UIExtension::ShowCanvas(mainCG.Get());
  tabs->Choose(Friend);
}

void ChatFriendContentUI::HideFriendTab() {
  // Ends the private chat's state without touching chatContent, which ChatPopup::Active arranges
  // itself right after this call.
  LeavePrivateChat();
  UIExtension::HideCanvas(mainCG.Get());
}

void ChatFriendContentUI::SetNoti(bool hasUnread, bool hasRequests) {
  Parts().Get<kit::Badge>("Friend/Badge").Show(hasUnread);
  Parts().Get<kit::Badge>("Request/Badge").Show(hasRequests);
}

void ChatFriendContentUI::ActiveATab(int tab) {
  // Stored first, because HideChatFriendUI and Redraw below already read tabCurrent. Choosing the
  // open tab again gives false: a private chat closes and friends are asked for anew, but the list
  // and a search result stay. After ForgetTab the old value is None, so any tab counts as new.
  const bool isNew = std::exchange(tabCurrent, tab) != tab;
  HideChatFriendUI();
  if (tab == Friend) ChatWSExtension::SendGetFriendList();  // gifts and friends have come meanwhile
  if (!isNew) return;
  found.reset();
  // A search still waiting for its answer would otherwise fill found after the player has left the
  // tab.
  searching.Stop();
  Parts().Show("Search", tab == Invite);
  constexpr const char* kEmpty[] = {"friends-none", "friends-no-requests", "friends-ask-for-id"};
  // kEmpty follows the order of Tabs, so tab must be 0 to 2 here; None, which is -1, must not
  // reach this line.
  kit::View(list->empty.Get()).SetText("Text", engine::Wording::Key(kEmpty[tab]));
  list->Show(Count(), {this, &ChatFriendContentUI::Fill});
  Redraw(static_cast<Tabs>(tab));
  if (tab != Request) return;
  AskUntilTold(protocol::GetFriendRequestList{});
  // Requests known from before stay on view while the server is asked. The waiting sign replaces
  // the "no requests" text just when there are none to show.
  if (Count() == 0) list->ShowWaiting();
}

// This must agree with what Fill reads for the same tab. A search yields one row or none,
// has_value() turning into 1 or 0.
size_t ChatFriendContentUI::Count() const {
  if (tabCurrent == Friend) return FriendInfomation::Friends().size();
  return tabCurrent == Request ? friendReqInfoCached.size() : found.has_value();
}

// News for a tab that is not open is dropped here, since its data is stored already and ActiveATab
// draws it on the next visit. Friends that are not yet known show the waiting sign, not an empty
// list.
void ChatFriendContentUI::Redraw(Tabs changed) {
  if (changed != tabCurrent) return;
  const bool isKnown = tabCurrent != Friend || FriendInfomation::AreKnown();
  isKnown ? list->Refresh(Count()) : list->ShowWaiting();
  UpdateTotalEnergyUI();
}

void ChatFriendContentUI::ShowRequestFriendList(const std::vector<protocol::FriendRequestInfo>& requests) {
  friendReqInfoCached = requests;
  Redraw(Request);
}

void ChatFriendContentUI::ShowSearchInfo(const protocol::SearchUserInfo& result) {
  engine::LogInfo("found a user: " + ForLog(protocol::Write(result).Write()));
  // Each result starts as not invited; without the reset the button would stay disabled after an
  // invitation to the user found before.
  found = result, isInviteSent = false;
  found->p.n = PlayerName(result.p.n, result.p.id);
  Redraw(Invite);
}

void ChatFriendContentUI::SearchUser() {
  // The old result goes first, so its row cannot be invited while the next search runs.
  found.reset();
  Redraw(Invite);
  searching.Stop();  // only the answer to the last search is shown
  searching = Run(Search({std::string(engine::Trim(Parts().Get<engine::InputField>("Search/Field").text))}));
}

// Repeats the question as long as it fails for a reason other than a refusal, pausing in
// UntilWorthAsking between tries. A refusal ends it with a toast. wanted is taken by value because
// the routine runs on after SearchUser has returned, when a reference to its temporary would
// dangle.
engine::Routine ChatFriendContentUI::Search(protocol::GetProfileUserByID wanted) {
  list->ShowWaiting();
  auto asked = co_await Ask(wanted);
  while (!asked && asked.End() != RequestEnd::Refused) {
    co_await UntilWorthAsking();
    asked = co_await Ask(wanted);
  }
  if (asked) co_return ShowSearchInfo(*asked);
  ToastManager::Refuse(engine::Texts::Of("friends-not-found"));
  // found is still empty here, so this replaces the waiting sign with the tab's empty text.
  Redraw(Invite);
}

// --- The private chat ---

void ChatFriendContentUI::ShowChatFriendUI(const FriendInfo& info) {
  // Names the friend of the open private chat, and is set before chatContent is switched to FRIEND
  // below.
  Chat().idFriendShare = info.u;
  BackSystem::Instance()->Push(*this);
  const kit::View header(&Parts().Find("ChatWithFriend"));
  header.Show({}, true);
  header.Get<PlayerFace>().Setup(info.u, info.a);
  header.SetText("Name", NameWithLevel(info.n, info.l));
  ShowOnlineState(header, info.t);
  UIExtension::HideCanvas(scrollCG.Get());
  chatContent->SetShowContentUIByTab(true);
  chatContent->SetChatContentByType(ChatType::FRIEND);
}

void ChatFriendContentUI::LeavePrivateChat() {
  BackSystem::Remove(*this);
  // The exchange clears the open friend and returns the previous one in a single step. The unread
  // mark is removed on leaving, not on entering, which also covers messages that ShowUnread marked
  // during the talk. Find may return null, and then there is no mark to clear.
  if (FriendInfo* read = FriendInfomation::Find(std::exchange(Chat().idFriendShare, ""))) read->nm = false;
}

// LeavePrivateChat comes before Redraw so that the friend's row is drawn without its unread mark.
void ChatFriendContentUI::HideChatFriendUI() {
  LeavePrivateChat();
  Parts().Show("ChatWithFriend", false);
  UIExtension::ShowCanvas(scrollCG.Get());
  chatContent->HideContentUI();
  Redraw(Friend);
}

void ChatFriendContentUI::Close(ClosedBy) {
  HideChatFriendUI();
  ExpectSecondTap();  // it would close the chat
}

// The mark is stored even when another tab is open; Redraw then does nothing, and the row shows it
// on the next visit to the friends.
void ChatFriendContentUI::ShowUnread(std::string id) {
  if (FriendInfo* sender = FriendInfomation::Find(id)) sender->nm = true;
  Redraw(Friend);
}

// --- Energy ---

void ChatFriendContentUI::UpdateTotalEnergyUI() {
  const int total = FriendInfomation::GetAllEnergy();
  Parts().Show("Gifts", tabCurrent == Friend && !FriendInfomation::Friends().empty());
  Parts().Show("Energy", total > 0);
  Parts().SetText("Energy", engine::Wording::Key("friends-energy", total));
}

// The server is not told here: tellServer goes along as the claim's taken callback, and Redraw
// runs without waiting for it.
void ChatFriendContentUI::ClaimEnergy(int amount, std::function<void()> tellServer) {
  kit::ClaimFlow::Claim({.rewards = {{RewardItem::Energy, amount}},
                         .server = kit::ClaimFlow::Server::MustHear,
                         .title = engine::Wording::Key("friends-energy-gift"),
                         .taken = {this, [tellServer] { tellServer(); }}});
  Redraw(Friend);
}

// The same request goes out either way. With energy waiting, say a total of 5, it is sent through
// the claim of 5; with a total of 0 there is nothing to claim and it is sent directly.
void ChatFriendContentUI::GetAllAndSendAllEnergy() {
  if (!RequireOnline()) return;
  if (const int total = FriendInfomation::GetAllEnergy(); total > 0)
    return ClaimEnergy(total, &ChatWSExtension::SendAndRecvAllEnergyRequest);
  ChatWSExtension::SendAndRecvAllEnergyRequest();
  Redraw(Friend);
}

// --- Entries ---

bool ChatFriendContentUI::IsSent(bool sent) {
  if (!sent) SayOffline();
  return sent;
}

void ChatFriendContentUI::Fill(kit::View row, int index) {
  row.Show("AsFriend", tabCurrent == Friend);
  row.Show("AsRequest", tabCurrent == Request);
  row.Show("AsInvite", tabCurrent == Invite);
  // Count is read afresh, so a row beyond the present data is left unfilled. This also protects
  // SetupInvite, which dereferences found without a test.
  if (index >= static_cast<int>(Count())) return;
  if (tabCurrent == Friend) SetupFriend(row, FriendInfomation::Friends()[index]);
  if (tabCurrent == Request) SetupRequest(row, friendReqInfoCached[index]);
  if (tabCurrent == Invite) SetupInvite(row);
}

void ChatFriendContentUI::CommonSetup(kit::View row, const std::string& id, int avatar,
                                      const std::string& name, int level) {
  row.Get<PlayerFace>().Setup(id, avatar);
  row.SetText("Name", NameWithLevel(name, level));
}

void ChatFriendContentUI::SetupFriend(kit::View row, const FriendInfo& info) {
  CommonSetup(row, info.u, info.a, info.n, info.l);
  ShowOnlineState(row, info.t);
  row.Get<kit::Badge>("Unread").Show(info.nm);
  UIExtension::SetInteractiveCG(&row.Get<engine::FadeGroup>("Give"), !info.se);
  UIExtension::SetInteractiveCG(&row.Get<engine::FadeGroup>("Receive"), !info.re);
  const std::string id = info.u;
  // The click keeps its own copy of info, as the friend list may be replaced while the row is on
  // screen. The ids below are copied for the same reason.
  row.OnClick("Talk", {this, [this, info] { ShowChatFriendUI(info); }});
  row.OnClick("Give", {this, [this, id] { GiftEnergyEvent(id); }});
  row.OnClick("Receive", {this, [this, id] { ReceiveEnergyEvent(id); }});
}

void ChatFriendContentUI::GiftEnergyEvent(const std::string& id) {
  if (IsSent(ChatWSExtension::SendGiftEnergyRequest(id))) Redraw(Friend);
}

void ChatFriendContentUI::ReceiveEnergyEvent(const std::string& id) {
  const FriendInfo* from = FriendInfomation::Find(id);
  // The friend may have left the list since the row was drawn, or the gift may have been taken
  // already; either way no second claim is opened.
  if (!from || from->re) return;
  ClaimEnergy(kEnergyOfGift, [id] { ChatWSExtension::SendReceiveEnergyRequest(id); });
}

void ChatFriendContentUI::SetupRequest(kit::View row, const protocol::FriendRequestInfo& request) {
  CommonSetup(row, request.u, request.a, request.n, request.l);
  const std::string id = request.u;
  // An answered request keeps its row until the animation ends, and a redraw may fill it again
  // meanwhile. Looking the id up in answered keeps both buttons disabled throughout.
  for (const char* answer : {"Accept", "Reject"})
    row.Get<engine::Button>(answer).SetInteractable(!answered.contains(id));
  // The clicks carry the row's own object, because that is what RemoveRequest shrinks.
  engine::SceneObject& entry = row.Find({});
  row.OnClick("Accept", {&entry, [this, id, &entry] { AcceptEvent(entry, id); }});
  row.OnClick("Reject", {&entry, [this, id, &entry] { DeclineEvent(entry, id); }});
}

// The request stays in the list until its row has shrunk: 0.2 seconds of delay and 0.25 of scaling
// put DisableEndReset about 0.45 seconds later. The id goes into answered before Redraw, which
// then disables the buttons. The end callback holds copies of row and id, since it outlives this
// call.
void ChatFriendContentUI::RemoveRequest(engine::Ref<engine::SceneObject> row, std::string id) {
  answered.insert(id);
  Redraw(Request);
  engine::Tween(row)
      .To(engine::kScale, {1, 0, 1}, 0.25f)
      .Delay(0.2f)
      .Ease(engine::Ease::InOutBack)
      .OnEnd(this, [this, row, id] { DisableEndReset(row, id); });
}

void ChatFriendContentUI::DisableEndReset(engine::Ref<engine::SceneObject> row, const std::string& id) {
  // The list uses its rows again, so a flattened one must regain its height before Redraw gives it
  // to another request. The row may also be gone by now, hence the test.
  if (row) row->SetScale({1, 1, 1});
  // Forgotten together with the request; a later one from the same user could not be answered
  // otherwise.
  answered.erase(id);
  std::erase_if(friendReqInfoCached, [&](const auto& request) { return request.u == id; });
  if (friendReqInfoCached.empty()) ChatWSExtension::SendGetNotification();  // the badges may go
  Redraw(Request);
}

void ChatFriendContentUI::SetupInvite(kit::View row) {
  const protocol::UserProfileInfo& who = found->p;
  CommonSetup(row, who.id, who.a, who.n, who.lv);
  SetInviteStatus(row, found->s);
  row.SetText("InviteButton", engine::Wording::Key(isInviteSent ? "friends-invite-sent" : "friends-find"));
  row.Get<engine::Label>("InviteButton").color = {1, 1, 1, isInviteSent ? 0.5f : 1};
  row.Get<engine::Button>("InviteButton").SetInteractable(!isInviteSent);
  // The id is copied into the click because who points into found, which the next search resets.
  row.OnClick("InviteButton", {this, [this, id = who.id] { InviteEvent(id); }});
}

// The first four parts exclude one another, each standing for one relation; the note accompanies
// all but an existing friendship.
void ChatFriendContentUI::SetInviteStatus(kit::View row, protocol::Relation status) {
  using protocol::Relation;
  row.Show("InviteButton", status == Relation::None);
  row.Show("Invited", status == Relation::Invited);
  row.Show("AcceptInvite", status == Relation::HasInvited);
  row.Show("IsFriend", status == Relation::Friends);
  row.Show("InviteNote", status != Relation::Friends);
}

void ChatFriendContentUI::InviteEvent(const std::string& id) {
  if (!IsSent(ChatWSExtension::SendInvite(id))) return;
  // Set after a successful send, so a failed one leaves the button usable. The relation in found
  // stays None, which keeps the button visible but faded and disabled.
  isInviteSent = true;
  Redraw(Invite);
}

DESCRIBE(ChatFriendContentUI, chatContent, tabs, list, mainCG, scrollCG, ActiveATab, SearchUser,
         GetAllAndSendAllEnergy);

}  // namespace game::social

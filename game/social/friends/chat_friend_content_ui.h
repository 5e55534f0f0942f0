// The chat's Friends tab: the friend list with its gifts and private chats, requests, and the search.
#pragma once

#include <set>

#include "game/app/back_system.h"
#include "game/social/chat/chat_content_ui.h"
#include "game/state/social/friends/friend_messages.h"
#include "game/ui/kit/widgets/list.h"
#include "game/ui/kit/widgets/tabs.h"

namespace game::social {

// On the back stack while a private chat is open: the back key leads to the friend list.
class ChatFriendContentUI : public engine::Component, public Closable {
 public:
  enum Tabs { None = -1, Friend, Request, Invite };

  engine::Ref<ChatContentUI> chatContent;
  engine::Ref<kit::Tabs> tabs;
  engine::Ref<kit::List> list;
  engine::Ref<engine::FadeGroup> mainCG, scrollCG;

  void ShowFriendTab();
  void HideFriendTab();
  void ForgetTab() { tabCurrent = None; }  // the next showing asks for the friend list again
  void SetNoti(bool hasUnread, bool hasRequests);

  void ActiveATab(int tab);
  void HideChatFriendUI();
  void SearchUser();
  void GetAllAndSendAllEnergy();
  void UpdateTotalEnergyUI();
  void ShowChatFriendUI(const FriendInfo& info);  // the private chat

  // --- What the server has sent ---
  void ShowFriendList() { Redraw(Friend); }
  void ShowRequestFriendList(const std::vector<protocol::FriendRequestInfo>& requests);
  void ShowSearchInfo(const protocol::SearchUserInfo& result);

  // --- The buttons of an entry ---
  void AcceptEvent(engine::SceneObject& row, const std::string& id) {
    if (IsSent(ChatWSExtension::SendAcceptFriendRequest(id))) RemoveRequest(&row, id);
  }
  void DeclineEvent(engine::SceneObject& row, const std::string& id) {
    if (IsSent(ChatWSExtension::SendRejectFriendRequest(id))) RemoveRequest(&row, id);
  }
  void InviteEvent(const std::string& id);
  void GiftEnergyEvent(const std::string& id);
  void ReceiveEnergyEvent(const std::string& id);

  void Close(ClosedBy) override;

  void Created() override;
  void Start() override;
  void Disabled() override { BackSystem::Remove(*this); }

 private:
  kit::View Parts() const { return object; }
  size_t Count() const;
  engine::Routine Search(protocol::GetProfileUserByID wanted);
  void Redraw(Tabs changed);
  void ShowUnread(std::string id);

  void Fill(kit::View row, int index);
  void CommonSetup(kit::View row, const std::string& id, int avatar, const std::string& name, int level);
  void SetupFriend(kit::View row, const FriendInfo& info);
  void SetupRequest(kit::View row, const protocol::FriendRequestInfo& request);
  void SetupInvite(kit::View row);
  void SetInviteStatus(kit::View row, protocol::Relation status);

  void LeavePrivateChat();
  void ClaimEnergy(int amount, std::function<void()> tellServer);
  static bool IsSent(bool sent);  // if not, the player is told
  void RemoveRequest(engine::Ref<engine::SceneObject> row, std::string id);
  void DisableEndReset(engine::Ref<engine::SceneObject> row, const std::string& id);

  int tabCurrent = None;
  std::vector<protocol::FriendRequestInfo> friendReqInfoCached;
  std::set<std::string> answered;  // requests whose rows are leaving
  std::optional<protocol::SearchUserInfo> found;
  bool isInviteSent = false;
  engine::RunningRoutine searching;
};

}  // namespace game::social

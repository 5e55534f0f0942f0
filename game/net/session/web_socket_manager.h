// The session with the game's server: one WebSocket connection that carries every feature's messages.
// Features send through ask.h and listen through replies.h.
//
// The account's data needs no messages: what DataManager writes is sent from the list of unconfirmed
// changes, one at a time, each once it is on the disk, and resent until the server answers.
//
// What earlier connections have left open goes out at a login in this order: gains, costs, plays, reports and
// orders with an id; then everything is read, and the player is online; then orders without an id, since the
// read shows which of them were done; and values that were set or ordered, where they do not undo what was
// read. Every login reads, also after a short break: the player may have gone on elsewhere meanwhile.
#pragma once

#include <set>

#include "engine/net/web_socket.h"
#include "game/data/account/changes.h"
#include "game/data/account/data_manager.h"
#include "game/net/session/replies.h"
#include "game/net/session/requests.h"

namespace game {

class WebSocketManager : public engine::Service<WebSocketManager>, public Requests::Line {
 public:
  static WebSocketManager& Get();  // created on first use

  bool IsLogined() const { return stage == Stage::Ready; }  // and the account's data is there
  // Logged in, on a connection that is alive.
  bool ConnectReady() const override { return IsLogined() && socket.IsOpen() && !IsSilent(); }
  bool TakesOrders() const override { return stage >= Stage::Settling && socket.IsOpen() && !IsSilent(); }

  // False, and nothing is sent, while the session is not ready.
  bool LightSendMessage(const std::string& message) override;
  // For what is sent again until the server has answered. Outside a battle a broken connection is told at
  // once.
  void SendMessage(const std::string& message) override;
  void CreatePing();  // now; the next one follows five seconds later
  // The waiting overlay is there until the last token has ended.
  engine::Token ShowWaiting() override;
  // Shows the overlay until `isBusy` is false, for some seconds at most. For a button that can't act before
  // something earlier is done, and would look dead.
  void ShowWaitingWhile(std::function<bool()> isBusy);

  Requests requests{*this};
  engine::Event<const protocol::ResBase&> refused;  // every frame with an error status
  engine::Event<> opened;                           // a connection, on which the login follows
  engine::Event<> OnLoginDoneEvent;                 // after every login; features register an AfterLogin
  engine::Event<bool> waiting;                      // the waiting overlay should be there, or not
  // The player has an unfinished PvP battle; reset by whoever rejoins it.
  bool IsReconnectToPvPGameplay = false;
  bool isShowSendLog = false;  // logs the traffic for developers, except the login

  WebSocketManager();

  // --- For code outside this repository: the game calls none of these ---
  bool ConnectReadyv2() const { return socket.IsOpen(); }  // perhaps not logged in yet
  bool IsInitWebSocket() const;                            // the player is online

  // --- For Login ---
  enum class Stage { Closed, Connecting, Greeting, Settling, Reading, Ready };
  Stage Now() const { return stage; }
  // Ends in one of the stages Settling or Closed. It has no time limit: Login has one for each step.
  engine::Routine Connect(std::vector<std::string> urls, std::string id, std::string token);
  void CloseLoginClient();
  void Cut() { Closed(); }                                    // the device has lost its network
  const std::string& WhyClosed() const { return whyClosed; }  // the key of what the player is told
  static constexpr const char* kUnreadable = "login-data-unreadable";
  void AskToLeave();  // tells the server; Login::Left follows

  // Reads the account anew, as the server has done something whose reply was not heard.
  void ReadAgain();
  bool IsReading() const { return reading && socket.IsOpen(); }

 private:
  bool IsSilent() const;  // for so long that the connection must be dead
  bool Transmit(const std::string& frame);
  engine::Routine CountOnlineTime();
  void Tick();
  void SendChanges(double now);
  Change* NextChange();
  void PutOff(int64_t tId);
  void ChangeRefused(const protocol::ResBase& reply);
  void Hear(std::string frame);
  void Handle(const protocol::ResBase& reply, const std::string& frame);
  void Refused(const protocol::ResBase& reply, const std::string& frame);
  void Greeted(const Json& d);
  void HearOfFirstGuest(const Json& d);
  void Settle();
  void AskForAll();
  bool Apply(const Json& d);
  void HearAll(const Json& d);
  void Closed(const char* why = kCutOff);
  void LoggedOut(const char* why);

  static constexpr const char* kCutOff = "login-cut-off";

  engine::WebSocket socket;
  Stage stage = Stage::Closed;
  std::string whyClosed;

  int64_t onItsWay = 0;  // transaction id of the change in flight
  int resends = 0;
  double resendDue = 0, retryDue = 0, settleDue = 0;
  std::set<int64_t> old;     // changes from before the login, to be confirmed before the data is read
  std::set<int64_t> putOff;  // not taken or not answered by the server; they are tried again later
  std::set<int64_t> unsure;  // were unconfirmed when the data was read, which may hold them already
  bool reading = false;      // a read-all is in flight; no change is sent meanwhile

  double pingDue = 0, readDue = 0;
  double heardAt = 0;  // when the last message came

  engine::Block overlay;
  bool isWaiting = false;  // the last value that `waiting` was raised with
};

}  // namespace game

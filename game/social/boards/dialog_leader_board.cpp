// The campaign leaderboard: "popups/leaderboard", and its rows.
#include "engine/tween/tween.h"
#include "engine/ui/properties.h"
#include "engine/ui/scroll_view.h"
#include "game/net/login/login.h"
#include "game/net/session/ask_until_told.h"
#include "game/state/social/avatars.h"
#include "game/state/social/boards/leader_board.h"
#include "game/state/social/flags.h"
#include "game/ui/kit/profile/open_profile.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/waiting.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::social {

struct RankStyle {
  std::string bg, borderRank;
  engine::Color colorRank;
};
DESCRIBE(RankStyle, bg, borderRank, colorRank);

// One row of the board, used for the player's own line too. Show serves rows that are reused for
// other players, ShowOwn the line with the player's own picture. Both go through Fill, which sets
// the uid that a late avatar answer and the profile click rely on.
class LeaderBoardElemUICampaign : public engine::Component {
 public:
  std::vector<RankStyle> styles;  // of the first three ranks, and of the rest

  void Show(const BoardRow& row, bool isNewBoard) {
    const RankStyle& style = StyleOf(row.rank);
    Fill(row, style);
    Parts().SetPicture({}, style.bg);
    Parts().Show("IsMe", row.isMe);
    for (const char* label : {"Rank", "Name"}) Parts().Get<engine::Label>(label).color = style.colorRank;
    const auto arrived = [this, id = row.id](engine::PictureRef face) {
      if (id == uid) ShowFace(face);  // else the row shows somebody else by now
    };
    // Clears the face of the row's previous player before asking, since the new picture may arrive
    // later.
    ShowFace({});
    AvatarManager::GetAvatarOther(row.id, row.avatar, {this, arrived});
    // An earlier fade has to end before the alpha is set, or it could go on writing over it.
    fading.End();
    // Ranks below 10 fade in, and only while the board is new; rows scrolled to later show at
    // once.
    const bool fadesIn = isNewBoard && row.rank < 10;
    Reveal(fadesIn ? 0 : 1);
    if (fadesIn) fading = engine::Tween(this).Roll(0.f, 1, 0.15f, &LeaderBoardElemUICampaign::Reveal);
  }

  void ShowOwn(const LeaderBoard& board) {
    // Off the list the rank does not choose the style: the last one applies whatever the number.
    Fill(board.own, board.isMeOnList ? StyleOf(board.own.rank) : styles.back());
    ShowFace(AvatarManager::GetAvatarCurrent());
  }

  void ClickShowProfiler() {
    Login::Get().IsOnline() ? CreateRequestReadProfile(uid) : SayOffline("lbl-checkconnect");
  }

 private:
  kit::View Parts() const { return object; }
  // Ranks count from 1, and the last style serves all ranks past the end: with four styles rank 2
  // takes index 1 and rank 57 index 3. A rank of 0 would wrap below zero and make at() throw, as
  // would an empty list.
  const RankStyle& StyleOf(int rank) const { return styles.at(std::min<size_t>(rank, styles.size()) - 1); }
  void ShowFace(const engine::PictureRef& face) { Parts().Get<engine::Image>("Face").picture = face; }

  void Fill(const BoardRow& row, const RankStyle& style) {
    using engine::Wording;
    uid = row.id;
    Parts().SetPicture("Medal", style.borderRank);
    Parts().SetText("Rank", std::to_string(row.rank));
    Parts().SetText("Name", Wording::Key("board-name-level", row.name, row.level));
    Parts().SetText("Stage", Wording::Key("dialog-leaderboard-txt-stage", row.stage, row.stars));
    Parts().SetText("Score", Wording::Key("dialog-leaderboard-txt-score", row.score));
    Parts().Get<engine::Image>("Flag").picture = FlagManager::GetCountryFlag(row.country);
  }

  void Reveal(float share) {
    engine::FadeGroup& group = *Get<engine::FadeGroup>();
    group.alpha = share;
    // A row that is still fading in takes no touches until it is opaque.
    group.catchesTouches = share >= 1;
  }

  std::string uid;
  engine::RunningTween fading;
};
DESCRIBE(LeaderBoardElemUICampaign, styles, ClickShowProfiler);

// RequestBoard starts ReadBoard, which asks until there is a reply and hands it to ShowBoard; the
// list then has Fill write its rows. Fill reads leaderBoard by index, so the board has to hold its
// rows for as long as the list has cells.
class DialogLeaderBoard : public BasePopupUI {
 public:
  void Opened() override {
    Parts().Show("Own", false);
    for (const char* part : {"Own/Face", "Own/Flag"}) Parts().Show(part, true);
    Rows().Show(0, {this, &DialogLeaderBoard::Fill});
    Rows().ShowWaiting();
    for (const char* idle : {"Types/Arena", "Tabs/Friends"}) {  // the server keeps no such boards
      Parts().Get<engine::Button>(idle).SetInteractable(false);
      Parts().Find(idle).GetOrAdd<engine::FadeGroup>().alpha = 0.4f;
    }
    kit::Tabs& tabs = Parts().Get<kit::Tabs>("Tabs");
    tabs.Choose(tabs.Chosen());
    Run(StayWhileWaiting());
  }

  void RequestBoard(int tab) {
    waiter.Stop();  // only the answer to the last request is shown
    waiter = Run(ReadBoard(tab == 0 ? &CreateReadLB : &CreateReadLBByCC));
  }

  void ChooseType(int) {}  // the campaign's is the only one

  void ClosePopup() override {
    for (const char* part : {"Own/Face", "Own/Flag"}) Parts().Show(part, false);
    Run(CloseInNextTick());
  }

 private:
  kit::View Parts() const { return object; }
  kit::List& Rows() const { return Parts().Get<kit::List>("Entries"); }

  // Not until the answer comes: after the overlay has given up, that may take long.
  static engine::Routine StayWhileWaiting() {
    // The token is a local of the routine, so the back key is given free when the wait is over and
    // the routine ends.
    const engine::Token backLock = BackSystem::Instance()->lock.Ask();
    co_await engine::Until([] { return !ServerProcessUI::Instance()->waitingUIState; });
  }

  engine::Routine CloseInNextTick() {
    co_await engine::NextTick();
    // The cells go before the board is emptied, because a row filled in between would make
    // rows.at() throw.
    Rows().cells->SetCount(0);
    leaderBoard = {};
    BasePopupUI::ClosePopup();
  }

  // The first request shows the overlay; the repeats go without it, so the player is not held up
  // while the server stays silent. A failed request leaves the list in its waiting state and is
  // tried again once UntilWorthAsking returns.
  engine::Routine ReadBoard(Asked<protocol::LeaderBoardReq> (*ask)(Overlay)) {
    auto asked = co_await ask(Overlay::Shown);
    while (!asked) {
      Parts().Show("Own", false);
      Rows().ShowWaiting();
      co_await UntilWorthAsking();
      asked = co_await ask(Overlay::None);
    }
    ShowBoard(*asked);
  }

  void ShowBoard(const engine::Json& reply) {
    Parts().Show("Own", true);
    leaderBoard = BoardFrom(reply);
    Parts().Get<LeaderBoardElemUICampaign>("Own").ShowOwn(leaderBoard);
    // Set before Refresh, along with leaderBoard, since the rows filled from there read both: the
    // one for their content, the other for their fade.
    isNewBoard = true;
    Rows().Refresh(leaderBoard.rows.size());
    engine::ScrollView& scroll = Parts().Get<engine::ScrollView>("Entries");
    // Halts a scroll still under way, so that it does not pull against the tween to the top.
    scroll.Stop();
    engine::Tween(scroll.content).To(engine::kAnchoredY, 0, 0.1f).OnEnd(this, [this] { isNewBoard = false; });
  }

  void Fill(kit::View row, int index) {
    row.Get<LeaderBoardElemUICampaign>().Show(leaderBoard.rows.at(index), isNewBoard);
  }

  LeaderBoard leaderBoard;
  bool isNewBoard = false;  // until the list is back at its top
  engine::RunningRoutine waiter;
};
DESCRIBE(DialogLeaderBoard, RequestBoard, ChooseType);

}  // namespace game::social

/*
 * Lays out chat rows of unequal height and gives views only to those inside the window. Show works
 * out each row's size and top, LateUpdate takes views for rows that come into sight and switches
 * off those that leave it, and Fill writes a row into its view. Fill relies on the top and text
 * size that Show has set.
 */
#include "game/social/chat/chat_list.h"

#include "engine/ui/label.h"
#include "game/data/account/account_information.h"
#include "game/social/chat/player_face.h"
#include "game/state/pvp/match/pvp_config.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/kit/widgets/buttons.h"
#include "game/ui/notices/toasts.h"

namespace game::social {
namespace {
constexpr float kTimeRowHeight = 52, kNameHeight = 36, kRowGap = 14, kInvitationHeight = 104;
constexpr float kBubbleSides = 52, kBubbleEnds = 36;  // what a bubble adds to its text

float TimeRowHeight(const ChatList::Line& line) {
  return line.IsInvitation() || line.time.empty() ? 0 : kTimeRowHeight;
}
}  // namespace

// An invitation has the fixed height 36 + 104 + 14 = 154. A text 40 high with a time above it
// takes 52 + 36 + 40 + 36 + 14 = 178. The gauge must get the same text that Fill shows, or the
// bubble would not fit it.
ChatList::Row ChatList::Measured(const Line& line) {
  Row row{.line = line, .height = kNameHeight + kInvitationHeight + kRowGap};
  if (line.IsInvitation()) return row;
  engine::Label& gauge = kit::View(object).Get<engine::Label>("Gauge");  // as wide as a text may become
  gauge.SetText(ReplaceLightReceiveStr(hotkeyChat, line.data.m));
  const engine::Rect& text = gauge.Laid().covered;
  row.text = {std::max(text.width + 2, 30.f), text.height};
  row.height = TimeRowHeight(line) + kNameHeight + row.text.y + kBubbleEnds + kRowGap;
  gauge.SetText("");
  return row;
}

void ChatList::Show(const std::deque<Line>& lines) {
  // Rows that stay keep their size and view.
  std::vector<Row> old = std::exchange(rows, {});
  auto next = old.begin();
  float top = kRowGap;
  for (const Line& line : lines) {
    // The search goes on from the last match, as lines keep their order. With old rows A B C and
    // new lines B C D, B and C are reused and D is measured. No old row is matched twice, so equal
    // lines do not share a view.
    if (const auto same = std::ranges::find(next, old.end(), line, &Row::line); same != old.end()) {
      rows.push_back(*same);
      // The view now belongs to the new row; left here, it would be switched off with the rows
      // that are gone.
      same->view = nullptr;
      next = same + 1;
    } else {
      rows.push_back(Measured(line));
    }
    Row& row = rows.back();
    row.top = top;
    top += row.height;
    // A kept row may have moved, so its view is placed again. Rows without a view wait for
    // LateUpdate.
    if (row.view) Fill(row);
  }
  for (const Row& gone : old) {
    if (gone.view) gone.view->SetActive(false);
  }

  // With an unchanged height the player's scroll position is left alone.
  if (std::abs(top - Window().content->Height()) < 1) return;
  Window().content->SetHeight(top);
  ScrollToEnd();
}

void ChatList::ScrollToEnd() { Window().ScrollTo(Window().Furthest(), true); }

void ChatList::LateUpdate() {
  const float from = Window().Scrolled().y, to = from + Get<engine::Frame>()->Height();
  for (Row& row : rows) {
    // A partly visible row counts: with a window from 300 to 700, a row from 250 to 310 is seen,
    // one that starts at 700 is not.
    const bool isSeen = row.top < to && row.top + row.height > from;
    if (isSeen && !row.view) {
      row.view = &TakeView(row.line);
      Fill(row);
    } else if (!isSeen && row.view) {
      std::exchange(row.view, nullptr)->SetActive(false);
    }
  }
}

engine::SceneObject& ChatList::TakeView(const Line& line) {
  const bool isOwn = line.data.u == AccountInfomation::CurrentID();
  const engine::SceneObject& look = line.IsInvitation() ? *(isOwn ? ownInvitation : othersInvitation)
                                                        : *(isOwn ? ownMessage : othersMessage);
  // Each template gets its pool on first use, keyed by the template's address.
  return pools.try_emplace(&look, look).first->second.Take({.parent = Window().content->object});
}

void ChatList::Fill(const Row& row) {
  const kit::View view(row.view.Get());
  const ChatUserData& data = row.line.data;
  const float timeRow = TimeRowHeight(row.line);
  // Offsets are negative because y grows upwards. The view starts below the space kept for the
  // time.
  view.Get<engine::Frame>().SetAnchoredPosition({0, -row.top - timeRow});
  view.Get<PlayerFace>().Setup(data.u, data.a);
  view.SetText("Name", data.n.empty() ? CleanText(AccountInfomation::Username()) : data.n);
  view.SetText("Time", row.line.time);
  if (row.line.IsInvitation()) {
    view.Get<kit::PriceButton>("Join").SetPriceIfOwned(RewardItem::Energy, pvp::kEnergyOfMatch);
    // The room is copied into the handler, which may run long after this row has been replaced.
    return view.OnClick("Join", {this, [this, room = data.m] { JoinRoomEvent(room); }});
  }
  view.SetText("Message", ReplaceLightReceiveStr(hotkeyChat, data.m));
  view.Get<engine::Frame>("Bubble").SetSize(row.text + engine::Vec2{kBubbleSides, kBubbleEnds});
}

void ChatList::JoinRoomEvent(const std::string& roomId) {
  pvp::KtPvPConfig& arena = *pvp::KtPvPConfig::Instance();
  if (!arena.HasLineup()) return ToastManager::Refuse(engine::Texts::Of("chat-play-public-first"));
  // At least three unlocked ships are needed.
  if (ShipDataManager::GetTotalShipUnlock() <= 2)
    return ToastManager::Refuse(engine::Texts::Of("chat-need-ships"));
  arena.JumpToFindingPlayer(roomId);
}

DESCRIBE(ChatList, ownMessage, othersMessage, ownInvitation, othersInvitation, hotkeyChat);

}  // namespace game::social

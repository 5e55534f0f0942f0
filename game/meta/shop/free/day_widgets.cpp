/*
 * Holds the drawing and the time texts that several of the shop's dialogs share. It keeps no
 * state: callers pass in points and claims, and call again when these change.
 */
#include "game/meta/shop/free/day_widgets.h"

#include "game/core/time/time_texts.h"
#include "game/data/account/daily_values.h"
#include "game/state/rewards/reward_looks.h"

namespace game::shop {

void ShowMilestones(kit::View row, std::span<const Milestone> milestones, int points,
                    const std::vector<int>& claimed) {
  std::vector<kit::ChestRow::Chest> chests;
  // `claimed` holds indices of milestones. The size of `chests` before the push is the index of
  // the current one, so {0, 2} marks the first and third as claimed.
  for (const Milestone& milestone : milestones)
    chests.push_back({milestone.need, std::ranges::count(claimed, std::ssize(chests)) > 0});
  row.Get<kit::ChestRow>().Set(points, chests);
  row.SetText("Total", engine::Format("{0:00}", points));
  for (int index = 0; const Milestone& milestone : milestones) {
    const kit::View chest(&row.Find("Chest" + std::to_string(index)));
    chest.Get<engine::Frame>("Still").SetZoom(chests[index++].isClaimed ? 0.65f : 1);
    for (const char* part : {"Still", "Box"})
      chest.Get<engine::Image>(part).picture = rewards::IconOf(milestone.prize.rewardItem);
    chest.SetText("Amount", engine::Format("x{0:N0}", milestone.prize.amount));
  }
}

std::string RefreshText(TimeSpan left) {
  // Total hours, so that a day and two hours read "26" and not "02".
  const std::string hours = engine::Format("{0:00}", static_cast<int>(left.TotalHours()));
  return engine::Texts::Of("txt-refresh-dmy", hours, left.Text("mm"), left.Text("ss"));
}

void CountToRefresh(kit::Countdown& countdown) {
  countdown.format = &RefreshText;
  countdown.For(TimeSpan::Seconds(VelmUtil::GetSecondsToEndDay(AccountDay())));
}

}  // namespace game::shop

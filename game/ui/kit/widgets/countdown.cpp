/*
 * Keeps an end moment and measures the time left anew from the clock in each Update, instead of
 * counting down. Until starts it; Update rewrites the text when the shown second or the language
 * changes, and raises `onEnd` when nothing is left.
 */
#include "game/ui/kit/widgets/countdown.h"

#include "game/core/time/network_clock.h"

namespace game::kit {

void Countdown::Until(DateTime moment) {
  end = moment;
  runs = true;
  Write();
}

void Countdown::For(TimeSpan span) { Until(TimeFromToGoogle::Instance()->Now() + span); }

TimeSpan Countdown::Left() const {
  const TimeFromToGoogle& clock = *TimeFromToGoogle::Instance();
  const TimeSpan left = end - (end.zone == DateTime::Zone::Utc ? clock.TimeGoogle() : clock.Now());
  // Rounds up, so 1.2 seconds read 2, and 0 appears only once the moment has come. A moment in the
  // past gives 0 as well.
  const int64_t seconds = (std::max<int64_t>(left.ticks, 0) + TimeSpan::kSecond - 1) / TimeSpan::kSecond;
  return {seconds * TimeSpan::kSecond};
}

std::string Countdown::Usual(TimeSpan left) {
  if (left.Day() > 0) return engine::Texts::Of("kit-days-hours", left.Day(), left.Text("hh"));
  return left.Text(left.Hour() > 0 ? "hh:mm:ss" : "mm:ss");
}

void Countdown::Update() {
  if (!runs) return;
  if (Left() != written || engine::Texts::Get().Round() != writtenLanguage) Write();
  if (written.ticks > 0) return;
  // Must precede the event: a listener that calls Until sets `runs` again, and clearing it
  // afterwards would stop the new countdown.
  runs = false;
  onEnd.Raise();
}

void Countdown::Write() {
  written = Left();
  writtenLanguage = engine::Texts::Get().Round();
  const std::string time = format(written);
  text->SetText(caption.IsKey() ? engine::Wording::Key(caption.Text(), time) : engine::Wording(time));
}

DESCRIBE(Countdown, text, caption, onEnd);

}  // namespace game::kit

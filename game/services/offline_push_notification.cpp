/*
 * Renews the pending notices at each change between pause and play. Paused takes back whatever is
 * shown or scheduled, and schedules again only when the game goes to the background, so the times
 * count from the latest pause.
 */
#include "game/services/offline_push_notification.h"

#include "engine/object/game.h"
#include "engine/platform/notifications.h"
#include "engine/text/texts.h"

namespace game::services {

DESCRIBE(OfflinePushNotification);

namespace {

constexpr char kNoticeChannel[] = "channel_id";
constexpr std::array kReminders{"notice-daily-1", "notice-daily-2", "notice-daily-3", "notice-daily-4",
                                "notice-daily-5"};

// Left empty, "every" makes a notice that comes once.
void ScheduleNotice(const char* textKey, engine::DateTime when, std::optional<engine::TimeSpan> every = {}) {
  engine::Notifications::Get().Schedule({.channel = kNoticeChannel,
                                         .title = "Starveil",
                                         .text = engine::Texts::Of(textKey),
                                         .smallIcon = "icon_0",
                                         .largeIcon = "icon_1",
                                         .color = engine::Color::Hex(0xFF4444),
                                         .when = when,
                                         .every = every});
}

}  // namespace

void OfflinePushNotification::Start() {
  engine::App().paused.Add(this, &OfflinePushNotification::Paused);
  Paused(false);  // the game may have been closed in the background
}

void OfflinePushNotification::Paused(bool isPaused) {
  engine::Notifications& notifications = engine::Notifications::Get();
  // Done for a pause as well, so that a repeated pause does not pile up a second set of notices.
  notifications.CancelShown();
  notifications.CancelScheduled();
  if (!isPaused) return;

  // Android needs the channel to exist before a notice names it, so this comes before both
  // schedules.
  notifications.AddChannel(
      {.id = kNoticeChannel, .name = "Default Channel", .description = "Generic notifications"});
  const engine::DateTime now = engine::Time().Local();
  const engine::TimeSpan day = engine::TimeSpan::Days(1);
  ScheduleNotice("notice-return", now + engine::TimeSpan::Minutes(15));
  // Date() cuts off the time of day: a pause on the 5th at 22:40 gives 00:00 on the 6th. The key
  // is picked once per pause, so the daily repeats carry the same text.
  ScheduleNotice(engine::App().showRandom.Pick(kReminders), now.Date() + day, day);
}

}  // namespace game::services

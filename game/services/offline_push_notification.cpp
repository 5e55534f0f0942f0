#include "game/services/offline_push_notification.h"

#include "engine/object/game.h"
#include "engine/platform/notifications.h"

namespace game::services {

DESCRIBE(OfflinePushNotification);

namespace {

constexpr char kNoticeChannel[] = "channel_id";
constexpr std::array kReminders{
    "You don’t wanna miss your daily gifts. Open the game and claim them now!",
    "Hope you’re doing well. Stay home, be safe, and play Starveil!",
    "Don’t go away for too long! Your friends are crushing the game here",
    "Battle Pass is about to reset. You’re only a few quests away from rewards ",
    "Your ships get a bit rusty here, Captain. Your friends and we miss you on the battlefield",
};

void ScheduleNotice(const char* text, engine::DateTime when, std::optional<engine::TimeSpan> every = {}) {
  engine::Notifications::Get().Schedule({.channel = kNoticeChannel,
                                         .title = "Starveil",
                                         .text = text,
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
  notifications.CancelShown();
  notifications.CancelScheduled();
  if (!isPaused) return;

  notifications.AddChannel(
      {.id = kNoticeChannel, .name = "Default Channel", .description = "Generic notifications"});
  const engine::DateTime now = engine::Time().Local();
  const engine::TimeSpan day = engine::TimeSpan::Days(1);
  ScheduleNotice("Comeback and Play", now + engine::TimeSpan::Minutes(15));
  ScheduleNotice(engine::App().showRandom.Pick(kReminders), now.Date() + day, day);
}

}  // namespace game::services

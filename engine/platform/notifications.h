// Local notifications, which the phone shows while the game is not running. Times are local.
#pragma once

#include "engine/event/service.h"
#include "engine/math/vec.h"
#include "engine/value/date_time.h"
#include "engine/value/ordered_map.h"

namespace engine {

struct NoticeChannel {
  std::string id, name = {}, description = {};
  int importance = 3;  // 0 to 4
};
struct Notice {
  std::string channel, title = {}, text = {}, smallIcon = {}, largeIcon = {};
  Color color = {};
  DateTime when = {};
  std::optional<TimeSpan> every = {};  // repeat interval
};

class Notifications : public Service<Notifications> {
 public:
  static Notifications& Get();  // DesktopNotifications, unless another was added

  enum class State { Unknown, Scheduled, Shown };
  virtual void AddChannel(NoticeChannel channel) = 0;
  virtual int Schedule(Notice notice) = 0;  // gives its number; 0 without such a channel
  virtual State StateOf(int number) = 0;
  virtual void CancelScheduled() = 0;
  virtual void CancelShown() = 0;
};

// Only logs and records notifications: a desktop shows none.
class DesktopNotifications : public Notifications {
 public:
  void AddChannel(NoticeChannel channel) override { channels[channel.id] = channel; }
  int Schedule(Notice notice) override;
  State StateOf(int number) override;
  void CancelScheduled() override;
  void CancelShown() override;

  OrderedMap<std::string, NoticeChannel> channels;
  OrderedMap<int, Notice> scheduled, shown;  // by number
  void Update();                             // shows what is due

 private:
  int last = 0;
};

}  // namespace engine

// The device: its identity, network state, vibration, clipboard, links and sensors.
#pragma once

#include <set>

#include "engine/event/event.h"
#include "engine/event/service.h"
#include "engine/event/token.h"
#include "engine/math/vec.h"
#include "engine/value/date_time.h"
#include "engine/value/enum_names.h"

namespace engine {

enum class Reach { None, Carrier, Local };
ENUM_NAMES(Reach, None, Carrier, Local);
enum class Vibration { Light, Medium, Heavy, Success };
ENUM_NAMES(Vibration, Light, Medium, Heavy, Success);

class Device : public Service<Device> {
 public:
  static Device& Get();  // DesktopDevice, unless another was added

  std::string id;  // made at the first start and kept
  std::string model, system, appVersion;
  std::string language, country;  // "en", "US"

  // Network reachability. reachChanged is raised in the tick after a change.
  Reach Reachable() const { return reach; }
  bool Online() const { return reach != Reach::None; }
  Event<Reach> reachChanged;

  virtual void Vibrate(Vibration pattern) = 0;
  virtual std::string Clipboard() const = 0;
  virtual void SetClipboard(const std::string& text) = 0;
  virtual bool Open(
      const std::string& address) = 0;  // a link or "mailto:..."; false if there is nothing to open it
  virtual bool HasApp(const std::string& package) const = 0;

  // Motion sensors. A desktop reports a device at rest, face up.
  Vec3 acceleration{0, 0, -1};  // in g
  Quat attitude;

  Block keepAwake;           // while anybody asks, the screen does not sleep
  int picturesASecond = 60;  // 30 spares the battery; the game's time stays the same

 protected:
  Device();
  void SetReach(Reach now);

 private:
  Reach reach = Reach::Local;
};

class DesktopDevice : public Device {
 public:
  DesktopDevice();
  void Vibrate(Vibration pattern) override;
  std::string Clipboard() const override;
  void SetClipboard(const std::string& text) override;
  bool Open(const std::string& address) override;
  bool HasApp(const std::string& package) const override { return apps.contains(package); }
  using Device::SetReach;

  std::vector<Vibration> vibrations;  // the newest last
  std::vector<std::string> opened;
  std::set<std::string> apps;

 private:
  void Tick();
  std::string clipboard;
  bool awake = false;
};

}  // namespace engine

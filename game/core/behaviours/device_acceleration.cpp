/*
 * Turns the acceleration felt by the device into a small rotation about x and y, set anew each
 * frame.
 */
#include "engine/platform/device.h"

namespace game {

// Tilts its object a little with the device.
class DeviceAcceleration : public engine::Component {
 public:
  float rotationSpeed = 1;
  float maxRotation = 6;  // degrees

  void Update() override {
    const engine::Vec3 felt = engine::Device::Get().acceleration;
    // The floor of 1 avoids a division by zero and keeps weak readings weak: 0.5 stays 0.5 degrees
    // at speed 1.
    const float length = std::max(1.f, engine::Length(felt));
    const auto degrees = [&](float part) {
      return std::clamp(part / length * rotationSpeed, -maxRotation, maxRotation);
    };
    object->SetRotation(engine::Quat::Euler({degrees(felt.y), degrees(-felt.x), 0}));
  }
};
DESCRIBE(DeviceAcceleration, rotationSpeed, maxRotation);

}  // namespace game

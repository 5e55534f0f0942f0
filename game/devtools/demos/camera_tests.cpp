// Look at effects from all sides, and save what a camera sees. The gallery's page "Effects viewer" has them.
#include <filesystem>

#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/input/mouse.h"
#include "engine/object/game.h"
#include "engine/value/format.h"
#include "engine/value/log.h"

namespace game::devtools {

using namespace engine;

// On the rig that holds the camera and both pivots. The wheel moves the camera; the right button turns the
// rig.
class VFXCameraController : public Component {
 public:
  Ref<SceneObject> camera, basePivot, farPivot;
  // closeFar is where the wheel wants the camera, closeFarLerp where it is on the way there. 0 is
  // at farPivot, 1 at basePivot.
  float closeFar = 0.5f, closeFarLerp = 0.5f, scrollSpeed = 10, rotationAmount = 2, maximumAngle = 20;

  void Created() override {
    // One event moves the target by 0.1, however many notches it reports; only their sign counts.
    Input::Get().wheel.Add(this, [this](Vec2, int notches) {
      if (On()) closeFar = Clamp01(closeFar + (notches > 0 ? 0.1f : -0.1f));
    });
  }
  // Takes the mouse's state afresh, so that travel made while this was disabled doesn't turn the
  // rig in one jump.
  void Enabled() override { seen = Mouse::Get(); }
  void Update() override {
    const Mouse now = Mouse::Get(), before = std::exchange(seen, now);
    // Covers a share of the remaining way: with scrollSpeed 10 and a tick of 0.02 s a fifth, so
    // from 0.5 towards 0.6 it reaches 0.52. The clamp keeps a long tick from overshooting the
    // target.
    closeFarLerp += (closeFar - closeFarLerp) * Clamp01(Time().delta * scrollSpeed);
    camera->SetWorldPosition(
        Lerp(farPivot->WorldPosition(), basePivot->WorldPosition(), Clamp01(closeFarLerp)));
    // With the default rotationAmount a pixel turns the rig by 0.2 degrees, ten pixels by 2.
    if (now.rightHeld) Turn((now.travel - before.travel) * kAxisPerPixel * rotationAmount);
  }

 private:
  static constexpr float kAxisPerPixel = 0.1f;

  // Angles below 180 are held to at most maximumAngle, the others to at least 340, which is 20
  // degrees the other way: 25 becomes 20, and 335 becomes 340. Roll is set to zero, so the view
  // stays level.
  void Turn(Vec2 by) {
    const Vec3 angles = object->Rotation().ToEuler();
    const float pitch = angles.x + by.y;
    object->SetRotation(Quat::Euler(
        {pitch < 180 ? std::min(pitch, maximumAngle) : std::max(pitch, 340.f), angles.y + by.x, 0}));
  }

  Mouse seen;
};
DESCRIBE(VFXCameraController, camera, basePivot, farPivot, closeFar, closeFarLerp, scrollSpeed,
         rotationAmount, maximumAngle);

class ExportCameraToImage : public Component {
 public:
  Ref<Camera> usedCamera;  // draws into a picture
  std::string screenshotKey = "P";
  std::string saveFolderPathFromAssets = "/Games/TextureNew/PvPCards", filePrefix = "screenshot";
  int fileCounter = 0;

  void LateUpdate() override {
    if (!Input::Get().KeyWentDown(screenshotKey)) return;
    const std::string folder = Files::Get().Folder() + saveFolderPathFromAssets;
    const std::string path = Format("{0}/{1}{2}.png", folder, filePrefix, fileCounter);
    // Makes missing parent folders too, and does nothing if the folder exists.
    std::filesystem::create_directories(folder);
    // After a failed save the counter stays, so the next press tries the same file name again.
    if (!Screen::Get().SaveView(usedCamera->into.Text(), path)) return;
    LogInfo("Saved image to " + path);
    ++fileCounter;
  }
};
DESCRIBE(ExportCameraToImage, usedCamera, screenshotKey, saveFolderPathFromAssets, filePrefix, fileCounter);

struct QueuedEffect {
  Ref<SceneObject> eff;
  float delay = 0;
};
DESCRIBE(QueuedEffect, eff, delay);

class ParticleQueueTest : public Component {
 public:
  std::vector<QueuedEffect> effs;

  void Start() override { Play(); }
  // All waits begin together, so a delay counts from Play and not from the effect before: delays
  // of 1 and 3 show effects after 1 and 3 seconds.
  void Play() {
    for (const QueuedEffect& one : effs) Run(Activate(one));
  }

 private:
  // Takes its effect by value, because the routine goes on after Play's loop has ended and effs
  // may change meanwhile.
  static Routine Activate(QueuedEffect one) {
    co_await Seconds(one.delay);
    one.eff->SetActive(true);
  }
};
DESCRIBE(ParticleQueueTest, effs, Play);

}  // namespace game::devtools

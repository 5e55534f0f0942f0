/*
 * Shows one page at a time and slides the camera from page to page, with a sky that scrolls
 * behind. The arrows, the rows of the list and a long enough swipe all go through Open, which
 * wraps the number and starts Travel; that moves the camera away, swaps the page in Show while
 * none is in sight, and comes in from the other side. Created collects the pages, because Start
 * already needs them to pick the first one.
 */
#include "game/devtools/gallery/gallery.h"

#include "engine/asset/assets.h"
#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/draw/sprite.h"
#include "engine/object/game.h"
#include "engine/object/scoped.h"
#include "engine/tween/tween.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/properties.h"

namespace game {

using namespace engine;

DESCRIBE(GalleryPage, title, chapter, hint, order);
DESCRIBE(Gallery, title, chapter, hint, number, camera, list, rows, Next, Previous, ShowList);
DESCRIBE(FarSky, depth, drift);

namespace {
constexpr float kAway = 8;  // a page is out of sight when the camera is so far from it
Scoped<std::optional<int>> lastGalleryPage(Scope::App);  // for the way back from another scene
}  // namespace

void Gallery::FindPages() {
  for (const std::string& key : AssetKeys<Template>("gallery")) {
    if (!Templates::Get().Resolved(key).Find("GalleryPage")) continue;
    const GalleryPage& found = *Templates::Get().Read(key).Root().Get<GalleryPage>();
    pages.push_back({key, found.title, found.chapter, found.hint, found.order});
  }
  // A stable sort leaves pages of equal order in the sequence in which their keys were listed.
  std::stable_sort(pages.begin(), pages.end(),
                   [](const Entry& a, const Entry& b) { return a.order < b.order; });
}

void Gallery::Created() {
  FindPages();
  rows->onFill.Add(this, &Gallery::FillRow);
}

void Gallery::Start() {
  list->SetActive(false);
  if (pages.empty()) return;
  // The page last shown wins over the level option, which counts from 1. With 10 pages, level 99
  // gives index 9 and level 0 gives index 0.
  shown =
      std::clamp(lastGalleryPage->value_or(App().options.level - 1), 0, static_cast<int>(pages.size()) - 1);
  Show();
}

void Gallery::Open(int number, int way) {
  if (pages.empty()) return;
  const int count = static_cast<int>(pages.size());
  // With 10 pages, -1 becomes 9 and 10 becomes 0. Adding the count first matters, since % keeps
  // the sign of a negative number.
  shown = (number + count) % count;
  travel.Stop();
  travel = Run(Travel(way));
}

Routine Gallery::Travel(int way) {
  co_await Tween(camera).MoveXTo(way * kAway, 0.16f).Ease(Ease::InQuad).InRealTime();
  Show();
  // For way 1 the camera has left to 8, jumps to -8 and moves on to 0, so the old page goes out on
  // the left and the new one comes in from the right.
  camera->SetPosition({-way * kAway, 0});
  co_await Tween(camera).MoveXTo(0, 0.3f).Ease(Ease::OutCubic).InRealTime();
}

void Gallery::Show() {
  const Entry& entry = pages[shown];
  *lastGalleryPage = shown;
  if (page) {
    page->SetActive(false);
    Destroy(*page);
  }
  page = &Clone(Templates::Get().Read(entry.key), {.parent = object});
  title->SetText(entry.title);
  chapter->SetText(entry.chapter);
  hint->SetText(entry.hint);
  number->SetText(Format("{0} / {1}", shown + 1, pages.size()));
}

// --- The list ---

void Gallery::ShowList(bool on) {
  list->SetActive(on);
  if (!on) return;
  rows->SetCount(static_cast<int>(pages.size()));
  // The count is the same at every opening, but the chosen page may have changed, so the rows need
  // filling again.
  rows->FillAgain();
  rows->ScrollTo(shown, true);
  Tween(list).ScaleTo(1, 0.25f).From(Vec3{0.9f, 0.9f, 1}).Ease(Ease::OutBack).InRealTime();
  Tween(list->Get<FadeGroup>()).To(&FadeGroup::alpha, 1, 0.15f).From(0.f).InRealTime();
}

void Gallery::FillRow(SceneObject* row, int index) {
  const Entry& entry = pages[index];
  row->Find("Number")->Get<Label>()->SetText(Format("{0}", index + 1));
  row->Find("Name")->Get<Label>()->SetText(entry.title);
  row->Find("Chapter")->Get<Label>()->SetText(entry.chapter);
  row->Find("Chosen")->SetActive(index == shown);
  TouchEvents* touches = row->Get<TouchEvents>();
  touches->onClick.Clear();
  touches->onClick.Add(this, [this, index] {
    ShowList(false);
    // The slide follows the order of the list: a page farther down comes in from the right.
    if (index != shown) Open(index, index > shown ? 1 : -1);
  });
}

// --- Swipes ---

// The camera moves under the finger, so that the finger's place on the screen counts, not the one in the
// world.
float Gallery::OnScreen(const Touch& touch) { return touch.screen.x * 7.2f / Screen::Get().Width(); }

void Gallery::DragBegan(const Touch& touch) {
  travel.Stop();
  TweensOf(*camera).End();
  // The sum of camera and finger is kept, so the page sticks to the finger: gripped at 2 with the
  // camera at 0, a finger at 1 puts the camera at 1.
  grip = camera->Position().x + OnScreen(touch);
}
void Gallery::Dragged(const Touch& touch) { camera->SetPosition({grip - OnScreen(touch), 0}); }
void Gallery::DragEnded(const Touch&) {
  const float way = camera->Position().x;
  if (std::abs(way) > 1.2f) {
    Open(shown + (way > 0 ? 1 : -1), way > 0 ? 1 : -1);
  } else {
    Tween(camera).MoveXTo(0, 0.25f).Ease(Ease::OutBack).InRealTime();
  }
}

// --- Scenery ---

void FarSky::LateUpdate() {
  const Camera* camera = Camera::Main();
  if (!camera) return;
  const float x = camera->object->WorldPosition().x, way = x - last;
  last = x;
  // Travel's jump from 8 to -8 is a step of 16 and is left out, so the sky does not leap when the
  // page changes.
  if (std::abs(way) < kAway) gone += way;  // else it has jumped to the next page
  // The object stays with the camera, and only the picture on it is shifted.
  object->SetWorldPosition({x, 0, object->WorldPosition().z});
  const Vec2 shift = drift * static_cast<float>(Time().realTime);
  // The first two values scale the picture and the last two shift it. At a depth of 0.1, a camera
  // way of 7.2 shifts it by a tenth of its width.
  Get<Sprite>()->own.Set("_MainTex_ST", Vec4{1, 1, gone * depth / 7.2f + shift.x, shift.y});
}

}  // namespace game

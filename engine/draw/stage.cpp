/*
 * Drawers, sort groups and cameras enter themselves in static lists, and once per picture Arrange
 * turns these into a filled batch. It raises the picture number, snapshots the cameras, sorts the
 * drawer list if something came or went, flattens the groups, then walks drawers and groups
 * together in key order, culling and drawing as it goes. If the walk meets an entry out of order,
 * its marks are undone, the list is sorted and the walk starts again. Visibility events wait until
 * a walk has succeeded. lastSeen and inGroup hold picture numbers, so they expire without being
 * cleared.
 */
#include "engine/draw/stage.h"

#include "engine/draw/screen.h"
#include "engine/file/files.h"
#include "engine/object/game.h"
#include "engine/value/log.h"

namespace engine {

// --- Who is there ---

Drawer::Drawer() {
  // The drawer finds its entry by this index, so whatever moves entries must renew it.
  place = static_cast<int>(Stage::entries.size());
  Stage::entries.push_back(
      {.key = ~0ull, .id = Id(), .lastSeen = 0, .inGroup = 0, .wasSeen = false, .drawer = this});
  Stage::added = true;
}
Drawer::~Drawer() {
  // Only blanked: erasing the entry here would shift those behind it and make their drawers'
  // indexes wrong. SortEntries removes it.
  Stage::entries[place].drawer = nullptr;
  Stage::gaps = true;
}
bool Drawer::Seen() const { return Stage::entries[place].lastSeen == Stage::picture; }
int Drawer::PictureOrder() const { return Seen() ? Stage::entries[place].inPicture : -1; }

Vec4 Drawer::Value(Name property) const {
  if (const MaterialProperties::Entry* entry = own.Find(property)) return entry->value;
  return material ? material->Value(property) : Vec4();
}

SortGroup::SortGroup() { Stage::groups.push_back(this); }
SortGroup::~SortGroup() { std::erase(Stage::groups, this); }

Camera::Camera() { Stage::cameras.push_back(this); }
Camera::~Camera() { std::erase(Stage::cameras, this); }
Camera* Camera::Main() {
  Camera* main = nullptr;
  for (Camera* camera : Stage::cameras) {
    // Only cameras that draw to the screen count. Among equal orders the one registered first
    // wins.
    if (camera->On() && camera->into.Empty() && (!main || camera->order < main->order)) main = camera;
  }
  return main;
}

void Stage::Once(Name sortingLayer, int order, std::function<void(Batch&)> draw) {
  if (Screen::Exists()) shownOnce.push_back({sortingLayer, order, std::move(draw)});
}

// --- Layers ---

Stage::Stage(const std::string& file) : layers{"default"} {
  const std::optional<std::string> text = ReadFile(file);
  listed = text.has_value();
  if (!text) return;
  try {
    // Cleared before parsing, so a file that can't be parsed leaves no layers and the default one
    // is added below.
    layers.clear();
    const Json all = Json::Parse(*text, file);
    for (const Json& layer : all.Items()) layers.push_back(Name(layer.Text()));
    if (layers.size() > 64) throw std::runtime_error(file + ": there may be 64 sorting layers");
  } catch (const std::exception& e) {
    LogError(e.what());
  }
  if (std::find(layers.begin(), layers.end(), Name("default")) == layers.end()) layers.push_back("default");
}

// The index is both the layer's rank in drawing order and its bit in View::layers. An unknown name
// is added at the end.
uint8_t Stage::LayerOf(Name name) {
  static const Name standard("default");
  if (name.Empty()) name = standard;
  for (size_t i = 0; i < layers.size(); ++i) {
    if (layers[i] == name) return static_cast<uint8_t>(i);
  }
  if (listed) LogError("there is no sorting layer '" + name.Text() + "'");
  // A view has 64 layer bits, so when the list is full the new name takes over index 63.
  if (layers.size() == 64) layers.pop_back();
  layers.push_back(name);  // so that this is said once
  return static_cast<uint8_t>(layers.size() - 1);
}

// --- Order ---

namespace {
// A stable sort for lists that are nearly in order. Unlike std::stable_sort it allocates nothing.
template <class Iterator, class Less>
void SortByInsertion(Iterator first, Iterator past, Less less) {
  // An element already in order costs one comparison. Another is rotated to just behind the last
  // one that is not greater, which keeps equal elements in their order.
  for (Iterator at = first; at != past; ++at) {
    if (at != first && less(*at, *(at - 1))) std::rotate(std::upper_bound(first, at, *at, less), at, at + 1);
  }
}

// Layer, then order, then far before near.
uint64_t PlaceOf(uint8_t layer, int order, float z) {
  uint32_t bits;
  // Negative zero would end up as 0x80000000 and positive zero as 0x7FFFFFFF, so equal depths
  // would get different keys.
  z += 0.f;  // no negative zero
  std::memcpy(&bits, &z, sizeof bits);
  // For example, z 1 becomes 0x407FFFFF, z 0 becomes 0x7FFFFFFF and z -1 stays 0xBF800000.
  bits = bits >> 31 ? bits : ~bits & 0x7FFFFFFFu;  // now a smaller z has a greater number
  const uint64_t place = static_cast<uint64_t>(std::clamp(order, -32768, 32767) + 32768);
  // The layer fills the top 8 bits, the order 16 bits from bit 32, and z the low 32. Layer 1,
  // order 0, z 0 gives 0x010080007FFFFFFF. Clamping keeps a huge order from spilling into the
  // layer.
  return uint64_t{layer} << 56 | place << 32 | bits;
}
}  // namespace

void Stage::UpdateKey(Entry& entry) {
  const Drawer& drawer = *entry.drawer;
  const float z = drawer.object->InWorld().origin.z;
  // A key of all ones means that none was made yet. Otherwise the key is rebuilt only if one of
  // its three sources changed, which spares the layer lookup.
  if (entry.key != ~0ull && drawer.order == entry.order && z == entry.z && drawer.sortingLayer == entry.layer)
    return;
  entry.order = drawer.order;
  entry.z = z;
  entry.layer = drawer.sortingLayer;
  entry.key = PlaceOf(LayerOf(entry.layer), entry.order, entry.z);
}

void Stage::SortEntries() {
  std::erase_if(entries, [](const Entry& entry) { return !entry.drawer; });
  for (Entry& entry : entries) {
    // Members of a group are drawn at the group's place, so their own keys don't matter in this
    // picture.
    if (entry.drawer->On() && entry.inGroup != picture) UpdateKey(entry);
    // Not for templates and what outlives the scene, such as dialogs that may never open.
    const bool isNew = std::exchange(entry.isNew, false);
    if (isNew && readsAhead && entry.drawer->object->InScene() == &Scenes::Get().Active())
      Guarded(entry.drawer, "ReadAhead", [&] { entry.drawer->ReadAhead(); });
  }
  std::sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) { return a.Before(b); });
  // Sorting moved the entries, so the drawers' indexes are renewed before anything looks one up.
  for (size_t i = 0; i < entries.size(); ++i) entries[i].drawer->place = static_cast<int>(i);
  gaps = added = false;
}

// --- Groups ---

void Stage::Gather(SceneObject& object) {
  for (Component* component : object.Components()) {
    if (!component->On()) continue;
    Drawer* drawer = component->As<Drawer>();
    // A drawer with a sorting layer of its own leaves the group and is placed by its own key.
    if (!drawer || !drawer->sortingLayer.Empty()) continue;
    // Makes ShowAll pass over this entry, since the group draws it.
    entries[drawer->place].inGroup = picture;
    gathered.emplace_back(drawer->order, drawer);
  }
  for (SceneObject* child : object.Children()) {
    if (!child->Awake()) continue;
    SortGroup* inner = child->Get<SortGroup>();
    // A group that is off is transparent: its contents join the outer group. One that is on joins
    // as a single member, or not at all if it names a layer, since FindGroups then places it by
    // itself.
    if (!inner || !inner->On()) {
      Gather(*child);
    } else if (inner->sortingLayer.Empty()) {
      gathered.emplace_back(inner->order, inner);
    }
  }
}

void Stage::Flatten(SceneObject& top) {
  // Members from here on belong to this call; those below belong to the outer groups still being
  // flattened.
  const size_t first = gathered.size();
  Gather(top);
  SortByInsertion(gathered.begin() + first, gathered.end(),
                  [](const Member& a, const Member& b) { return a.first < b.first; });
  for (size_t i = first; i < gathered.size(); ++i) {
    // Copied out, because the recursion below may reallocate the vector. With A at order 0, an
    // inner group of B and C at 1, and D at 2, the result is A, B, C, D.
    Component* component = gathered[i].second;
    if (Drawer* drawer = component->As<Drawer>()) {
      members.push_back(drawer);
    } else {
      Flatten(*component->object);
    }
  }
  gathered.resize(first);
}

// Groups that have a place of their own, with all that they take along.
void Stage::FindGroups() {
  groupOrder.clear();
  members.clear();
  for (SortGroup* group : groups) {
    if (!group->On()) continue;
    bool inside = false;
    // A group without a layer is skipped if an ancestor has an active group, whose Flatten brings
    // it along. A group with a layer doesn't enter this loop.
    for (SceneObject* at = group->object->Parent(); at && !inside && group->sortingLayer.Empty();
         at = at->Parent()) {
      const SortGroup* outer = at->Get<SortGroup>();
      inside = outer && outer->On();
    }
    if (inside) continue;
    const int first = static_cast<int>(members.size());
    Flatten(*group->object);
    groupOrder.push_back(
        {PlaceOf(LayerOf(group->sortingLayer), group->order, group->object->InWorld().origin.z), group->Id(),
         first, static_cast<int>(members.size())});
  }
  for (size_t i = 0; i < shownOnce.size(); ++i) {
    const uint64_t key = PlaceOf(LayerOf(shownOnce[i].sortingLayer), shownOnce[i].order, 0);
    // INT_MAX as id puts it behind groups with the same key, and -1 marks it as an index into
    // shownOnce. The stable sort keeps equal ones in the order of their calls.
    groupOrder.push_back({key, INT_MAX, static_cast<int>(i), -1});
  }
  SortByInsertion(groupOrder.begin(), groupOrder.end(), [](const GroupEntry& a, const GroupEntry& b) {
    return a.key != b.key ? a.key < b.key : a.id < b.id;
  });
}

// --- Sight ---

void Stage::FindViews() {
  views.clear();
  uint64_t claimed = 0;
  for (Camera* camera : cameras) {
    if (!camera->On()) continue;
    View view;
    view.matrix = camera->Matrix();
    // A camera that names no layers keeps 0 here and later gets all layers that no active camera
    // names.
    for (Name name : camera->shows) view.layers |= 1ull << LayerOf(name);
    claimed |= view.layers;
    view.flat = !camera->perspective;
    view.order = camera->order;
    view.area = camera->area;
    view.clears = camera->clears;
    view.background = camera->background;
    view.bloom = camera->bloom;
    view.bloomPast = camera->bloomBelow.Empty() ? 64 : LayerOf(camera->bloomBelow);
    view.into = camera->into;
    view.intoSize = camera->intoSize;
    if (!view.into.Empty()) Pictures::AddView(view.into, view.intoSize);
    views.push_back(view);
  }
  SortByInsertion(views.begin(), views.end(), [](const View& a, const View& b) {
    const bool aside = !a.into.Empty(), beside = !b.into.Empty();  // these first: others show them
    return aside != beside ? aside : a.order < b.order;
  });
  // Views to the screen were sorted last, so if the last one draws into a texture, none reaches
  // the screen. A default view 7.2 units wide is then added; an aspect of 0.5 would make it 14.4
  // high.
  if (views.empty() || !views.back().into.Empty()) {
    const float height = 7.2f / Camera::ScreenAspect();
    View& view = views.emplace_back();
    view.matrix = Mat4::Orthographic(-3.6f, 3.6f, -height / 2, height / 2, -1000, 1000);
    view.flat = true;
    view.background = Color::Hex(0x080818);
  }
  for (View& view : views) {
    if (view.layers == 0) view.layers = ~claimed;
    const Mat4 back = view.matrix.Inverse();
    const Vec4 corner = back * Vec4{-1, -1, 0, 1}, across = back * Vec4{1, 1, 0, 1},
               deep = back * Vec4{-1, -1, 1, 1};
    // An orthographic view counts as flat only if a corner keeps its x and y through the depth and
    // the view isn't rolled. Otherwise `visible` would not describe what it sees.
    view.flat &= std::abs(deep.x - corner.x) + std::abs(deep.y - corner.y) < 1e-3f &&
                 std::abs(view.matrix.m[1]) < 1e-6f;
    view.time = static_cast<float>(Time().time - sceneBegan);
    view.visible = {corner.x, corner.y, across.x - corner.x, across.y - corner.y};
  }
}

// Things turned in space count as seen by a camera that is not flat, since their bounds say nothing of their
// depth.
bool Stage::Sees(uint8_t layer, const Drawer& drawer, const Rect& bounds) const {
  for (const View& view : views) {
    if (!(view.layers >> layer & 1)) continue;
    if (view.flat) {
      if (view.visible.Overlaps(bounds)) return true;
      continue;
    }
    const Affine& at = drawer.object->InWorld();
    if (at.x.z != 0 || at.y.z != 0) return true;
    // Each bit stands for one limit of the view. ANDed over the corners, a bit survives only if
    // all four lie beyond that same limit. A corner too far left (1) and one too far right (2)
    // give 0, so a wide rectangle counts as seen.
    int outside = ~0;
    for (const Vec2 share : {Vec2{0, 0}, Vec2{1, 0}, Vec2{0, 1}, Vec2{1, 1}}) {
      const Vec2 corner = bounds.Min() + bounds.Size() * share;
      const Vec4 seen = view.matrix * Vec4{corner.x, corner.y, at.origin.z, 1};
      outside &= (seen.x < -seen.w) | (seen.x > seen.w) << 1 | (seen.y < -seen.w) << 2 |
                 (seen.y > seen.w) << 3 | (seen.w <= 0) << 4;
    }
    if (outside == 0) return true;
  }
  return false;
}

// --- The picture ---

void Stage::Show(uint8_t layer, Entry& entry) {
  Drawer& drawer = *entry.drawer;
  entry.wasSeen = entry.lastSeen == picture - 1;
  batch.SetLayer(layer);
  bool now = false;
  try {
    const Rect bounds = drawer.Bounds();
    const bool isSeen = (!drawer.clip || drawer.clip->area.Overlaps(bounds)) && Sees(layer, drawer, bounds);
    // A fully faded drawer isn't drawn but still counts as seen.
    if (isSeen && drawer.fade > 0) drawer.Draw(batch);
    // Set last, so a drawer that throws counts as unseen.
    now = isSeen;
  } catch (...) {
    ReportFailure(&drawer, "Draw", std::current_exception());
  }
  if (now) entry.lastSeen = picture, entry.inPicture = seen++;
  if (now != entry.wasSeen) changed.push_back(&drawer);
}

void Stage::ShowGroupsBefore(uint64_t key, int id) {
  for (; nextGroup < groupOrder.size(); ++nextGroup) {
    const GroupEntry& next = groupOrder[nextGroup];
    // Groups and drawers are merged by key, then id. nextGroup stays where it is for the next
    // drawer.
    if (next.key > key || (next.key == key && next.id > id)) return;
    const uint8_t layer = static_cast<uint8_t>(next.key >> 56);
    batch.SetLayer(layer);
    if (next.past < 0) Guarded(nullptr, "DrawOnce", [&] { shownOnce[next.first].draw(batch); });
    // Looked up through place, since a sort may have moved the entries after FindGroups. For a
    // one-time drawing, past is -1 and the loop doesn't run.
    for (int i = next.first; i < next.past; ++i) Show(layer, entries[members[i]->place]);
  }
}

// False if it met a drawer that is no longer in its place; nothing was told to anybody yet.
bool Stage::ShowAll() {
  batch.Clear();
  changed.clear();
  drawers = static_cast<int>(members.size());
  seen = 0;
  nextGroup = 0;
  const Entry* last = nullptr;
  for (Entry& entry : entries) {
    if (!entry.drawer || !entry.drawer->On() || entry.inGroup == picture) continue;
    UpdateKey(entry);
    if (last && entry.Before(*last)) {
      for (Entry& shown : entries) {
        // Takes back this attempt's marks. Otherwise the next attempt would find lastSeen equal to
        // picture, take the drawer for newly seen and report a false change.
        if (shown.lastSeen == picture) shown.lastSeen = shown.wasSeen ? picture - 1 : 0;
      }
      return false;
    }
    last = &entry;
    ++drawers;
    if (nextGroup < groupOrder.size()) ShowGroupsBefore(entry.key, entry.id);
    Show(static_cast<uint8_t>(entry.key >> 56), entry);
  }
  // Draws the groups that come after the last drawer.
  ShowGroupsBefore(~0ull, INT_MAX);
  return true;
}

void Stage::Arrange() {
  // Comes first, so that the marks of the last picture are out of date for all the steps below.
  ++picture;
  FindViews();
  if (gaps || added) SortEntries();
  FindGroups();
  while (!ShowAll()) SortEntries();
  // Kept until here because a repeated walk draws them again.
  shownOnce.clear();
  for (Drawer* drawer : changed) drawer->seenChanged.Raise(drawer->Seen());
}

}  // namespace engine

/*
 * Holds the open scenes and the kept roots, and swaps scenes at the end of a tick. Load and Remove
 * merely note what is wanted; Change closes removed scenes at once and carries out a load after
 * its wait, while Add opens its scene right away. The active scene is `open.back()`, so the
 * constructor puts in an empty one and added scenes go in front.
 */
#include "engine/object/scenes.h"

#include "engine/object/template.h"
#include "engine/time/clock.h"
#include "engine/value/log.h"

namespace engine {
namespace {
constexpr int kLoadTicks = 4;  // the same on every machine, so that runs repeat
}

Scene::~Scene() = default;

Pool& Scene::PoolOf(const SceneObject& source) {
  std::unique_ptr<Pool>& pool = pools[source.Id()];
  if (!pool) pool = std::make_unique<Pool>(source);
  return *pool;
}

Scenes::Scenes() { open.push_back(std::make_unique<Scene>()); }
Scenes::~Scenes() = default;

std::vector<SceneObject*> Scenes::Roots() const {
  std::vector<SceneObject*> roots = kept.roots;
  for (const auto& scene : open) roots.insert(roots.end(), scene->roots.begin(), scene->roots.end());
  return roots;
}

bool Scenes::Has(std::string_view name) const {
  return std::any_of(open.begin(), open.end(), [&](const auto& scene) { return scene->name == name; });
}

std::shared_ptr<SceneLoad> Scenes::Load(const std::string& name, bool held) {
  request.emplace(Request{std::make_shared<SceneLoad>(), Pledge(), Time().tick});
  request->load->name = name;
  request->load->held = held;
  request->load->done = request->done.Get();
  return request->load;
}

void Scenes::Keep(SceneObject& object) {
  SceneObject& root = object.Root();
  if (root.Dying() || root.scene == &kept) return;
  std::erase(root.scene->roots, &root);
  root.scene = &kept;
  kept.roots.push_back(&root);
}

// Makes all roots first, then wakes them together.
void Scenes::Open(Scene& scene, const Json& json) {
  std::unique_ptr<SceneObject> holder = Templates::Get().Build(Name(scene.name), json);
  if (!holder->components.empty())
    throw std::runtime_error(scene.name + ": a scene has objects, not components");
  std::vector<SceneObject*> awake;
  // The holder goes away with this function, so its children are taken out of it and become roots
  // without a parent.
  for (SceneObject* root : std::exchange(holder->children, {})) {
    root->parent = nullptr;
    root->scene = &scene;
    scene.roots.push_back(root);
    if (root->active) awake.push_back(root);
  }
  Objects().Wake(awake);
  loaded.Raise(scene.name);
}

Scene& Scenes::Add(const std::string& name) {
  const Json json = Templates::Get().ResolvedScene(name);
  auto scene = std::make_unique<Scene>();
  scene->name = name;
  Scene& added = *scene;
  open.insert(open.begin(), std::move(scene));
  Open(added, json);
  return added;
}

void Scenes::Remove(Scene& scene) { toRemove.push_back(&scene); }

void Scenes::Close(Scene& scene) {
  // The loop below ends only because Destroy takes the root out of `scene.roots`.
  const World::ClosingNow closing(Objects());
  while (!scene.roots.empty()) Destroy(*scene.roots.back());
  Objects().EndDying();
  scene.pools.clear();
}

void Scenes::CloseAll() {
  for (const auto& scene : open) Close(*scene);
  Close(kept);
}

bool Scenes::WillChange() const {
  // Asked for at tick 100, a load that isn't held is due from tick 104 on.
  return request && !request->load->held && Time().tick - request->asked >= kLoadTicks;
}

bool Scenes::Change() {
  for (Scene* scene : std::exchange(toRemove, {})) {
    if (scene == open.back().get()) continue;  // the active one is only ever replaced
    Close(*scene);
    std::erase_if(open, [&](const auto& one) { return one.get() == scene; });
  }
  if (!request) return false;
  SceneLoad& load = *request->load;
  // One tick after the request this gives 0.225, after four 0.9, where it stays while the load is
  // held.
  load.progress = std::min(0.9f, 0.9f * (Time().tick - request->asked) / kLoadTicks);
  if (!WillChange()) return false;
  // Taken out before the events below, so that a Load made by one of their handlers stays as a new
  // request. `now` keeps the SceneLoad alive, so `load` still refers to it.
  Request now = std::move(*request);
  request.reset();
  Json json;
  // The trial build is thrown away, and Open builds the same JSON again. Both steps come before
  // `leaving` is raised, so a failure leaves the current scenes as they are.
  try {
    json = Templates::Get().ResolvedScene(load.name);
    Templates::Get().Build(Name(), json);  // a damaged scene never replaces a good one
  } catch (const std::exception& e) {
    LogError("the scene '" + now.load->name + "' can't be loaded: " + e.what());
    now.done.End(false);
    return false;
  }
  leaving.Raise(now.load->name);
  // A copy, since the scene that holds this name is destroyed by the clear below.
  const std::string old = Active().name;
  for (const auto& scene : open) Close(*scene);
  open.clear();
  // Put in before `left` is raised, because Active() needs a last entry whenever a handler asks
  // for it.
  open.push_back(std::make_unique<Scene>());
  open.back()->name = now.load->name;
  left.Raise(old);
  Open(*open.back(), json);
  now.load->progress = 1;
  now.done.End(true);
  return true;
}

}  // namespace engine

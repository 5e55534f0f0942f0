// Scenes: trees of objects that come and go together, written like a template in assets/scenes/NAME.json with
// the roots as "children".
#pragma once

#include "engine/object/pool.h"

namespace engine {

class Scene {
 public:
  ~Scene();
  const std::string& Name() const { return name; }
  const std::vector<SceneObject*>& Roots() const { return roots; }
  Pool& PoolOf(const SceneObject& source);

 private:
  friend class Scenes;
  friend class SceneObject;
  friend class World;
  friend void Destroy(SceneObject&);
  std::string name;
  std::vector<SceneObject*> roots;
  std::unordered_map<int, std::unique_ptr<Pool>> pools;  // by the source's id, only ever looked up
};

// A pending scene load. The scene changes at the end of a tick, a fixed number of ticks after the request.
struct SceneLoad {
  std::string name;
  float progress = 0;  // 0 to 0.9, and 1 when it is there
  bool held = false;   // at 0.9 it waits until this is false
  Outcome done;        // false: there is no such scene, it is damaged, or another one was asked for
};

class Scenes : public Service<Scenes> {
 public:
  Scenes();
  ~Scenes() override;

  // Replaces all scenes but the kept objects. The newest request wins.
  std::shared_ptr<SceneLoad> Load(const std::string& name, bool held = false);
  // Loads a scene additively, beside the open ones; throws if it can't be read.
  Scene& Add(const std::string& name);
  void Remove(Scene& scene);  // at the end of this tick
  // Keeps a root object when scenes change.
  void Keep(SceneObject& root);

  Scene& Active() { return *open.back(); }  // where new objects go: the one loaded first, not the kept ones
  const std::string& ActiveName() const { return open.back()->name; }
  const std::vector<SceneObject*>& KeptRoots() const { return kept.roots; }
  std::vector<SceneObject*> Roots() const;  // of all scenes, kept ones first
  bool Has(std::string_view name) const;

  Event<std::string> loaded;   // a scene is there and awake
  Event<std::string> leaving;  // before the old scene goes
  Event<std::string> left;     // the scene of this name is gone, and the next is not made yet

  // The tick's last phase. Change is true if a new scene replaced the old one.
  bool WillChange() const;
  bool Change();
  void CloseAll();  // when the game ends

 private:
  struct Request {
    std::shared_ptr<SceneLoad> load;
    Pledge done;
    int64_t asked;
  };
  void Close(Scene& scene);
  void Open(Scene& scene, const Json& json);

  Scene kept;
  std::vector<std::unique_ptr<Scene>> open;  // added ones first, the active one last
  std::vector<Scene*> toRemove;
  std::optional<Request> request;
};

}  // namespace engine

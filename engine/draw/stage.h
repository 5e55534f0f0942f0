// The stage: culls and sorts the drawers. It needs no OpenGL.
//
// All drawers are kept in one list in drawing order. From tick to tick that order hardly changes, so one
// pass over the list usually confirms that it is still sorted.
#pragma once

#include "engine/draw/camera.h"
#include "engine/draw/drawer.h"

namespace engine {

class Stage {
 public:
  explicit Stage(const std::string& layersFile);

  // Culls, fills the batch, and raises seenChanged on drawers whose visibility changed.
  void Arrange();
  // Draws in the next frame only, for all cameras of its layer.
  static void Once(Name sortingLayer, int order, std::function<void(Batch&)> draw);
  Batch batch;
  int drawers = 0, seen = 0;  // in the last frame
  double sceneBegan = 0;
  bool readsAhead = false;  // preload atlas pages of new drawers; only when frames are rendered

  // A snapshot of one camera for this frame. Views are kept in drawing order.
  struct View {
    Mat4 matrix;
    uint64_t layers = 0;  // sorting layers that it shows, a bit each
    bool flat = false;    // orthographic: sees the rectangle `visible`
    Rect visible;
    int order = 0;
    Rect area{0, 0, 1, 1};
    bool clears = true;
    Color background;
    float bloom = 0;
    uint8_t bloomPast = 64;  // the first layer without bloom
    Name into;
    Vec2 intoSize;
    float time = 0;  // seconds since the scene was loaded
  };
  const std::vector<View>& Views() const { return views; }

 private:
  friend class Drawer;
  friend class SortGroup;
  friend class Camera;
  struct Entry {
    uint64_t key;  // layer, order, z
    int id;
    uint32_t lastSeen, inGroup;  // frame numbers
    bool wasSeen;                // in the previous frame
    bool isNew = true;
    Drawer* drawer;     // nullptr: gone
    int inPicture = 0;  // its draw order in the frame
    // What the key was made from.
    int order = 0;
    float z = 0;
    Name layer = {};
    bool Before(const Entry& other) const { return key != other.key ? key < other.key : id < other.id; }
  };
  struct GroupEntry {
    uint64_t key;
    int id;
    int first, past;  // range in `members`; for Once: index in shownOnce, and -1
  };
  using Member = std::pair<int, Component*>;  // order, and a drawer or an inner group
  void FindViews();
  void FindGroups();
  void Flatten(SceneObject& top);
  void Gather(SceneObject& object);
  void UpdateKey(Entry& entry);
  void SortEntries();
  void ShowGroupsBefore(uint64_t key, int id);
  bool ShowAll();
  bool Sees(uint8_t layer, const Drawer& drawer, const Rect& bounds) const;
  void Show(uint8_t layer, Entry& entry);
  uint8_t LayerOf(Name name);

  std::vector<Name> layers;
  bool listed = false;  // the layers come from a file; else they are in order of first use
  std::vector<View> views;
  std::vector<GroupEntry> groupOrder;
  size_t nextGroup = 0;
  std::vector<Drawer*> members;  // of groups, in drawing order
  std::vector<Member> gathered;  // a stack: each group that is being flattened has its members on top
  std::vector<Drawer*> changed;

  static inline std::vector<Entry> entries;
  struct OnceEntry {
    Name sortingLayer;
    int order;
    std::function<void(Batch&)> draw;
  };
  static inline std::vector<OnceEntry> shownOnce;
  static inline std::vector<SortGroup*> groups;
  static inline std::vector<Camera*> cameras;
  static inline bool gaps = false, added = false;
  static inline uint32_t picture = 2;  // number of the last frame
};

}  // namespace engine

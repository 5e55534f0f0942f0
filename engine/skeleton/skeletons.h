// Caches skeleton data and updates all skeletons each tick. Created with the first skeleton.
#pragma once

#include "engine/asset/assets.h"
#include "engine/draw/material.h"
#include "engine/skeleton/skeleton.h"

namespace engine {

class Skeletons : public Service<Skeletons> {
 public:
  Skeletons();
  static Skeletons& Made();

  // Loads on first use. A broken file is logged and gives a placeholder.
  const SkeletonData& Find(Name name);
  const Material& BlackTint() const { return blackTint; }

  void Add(Skeleton* skeleton) { skeletons.push_back(skeleton); }
  void Remove(Skeleton* skeleton) {
    std::replace(skeletons.begin(), skeletons.end(), skeleton, (Skeleton*)nullptr);
  }
  void Add(BoneFollower* follower) { followers.push_back(follower); }
  void Remove(BoneFollower* follower) {
    std::replace(followers.begin(), followers.end(), follower, (BoneFollower*)nullptr);
  }

 private:
  void Animate();
  void Place();

  std::unordered_map<std::string, Asset<SkeletonData>> known;
  std::vector<Skeleton*> skeletons;  // the enabled ones; nulls are removed each tick
  std::vector<BoneFollower*> followers;
  Material blackTint;
};

}  // namespace engine

// All skeletons of the game: their data, and whose turn it is. It comes with the first of them.
#pragma once

#include "engine/asset/assets.h"
#include "engine/draw/material.h"
#include "engine/skeleton/skeleton.h"

namespace engine {

class Skeletons : public Service<Skeletons> {
 public:
  Skeletons();
  static Skeletons& Made();

  // Read at the first call. A broken one is one log line and a loud mark.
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
  std::vector<Skeleton*> skeletons;  // that are on; gaps are closed each tick
  std::vector<BoneFollower*> followers;
  Material blackTint;
};

}  // namespace engine

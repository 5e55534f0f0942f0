// Skeletons as assets: how they are loaded and checked.
#include "engine/asset/assets.h"
#include "engine/skeleton/skeleton_data.h"

namespace engine {

namespace {

const AssetKind<SkeletonData> skeletons{{
    .folder = "skeletons",
    .ending = ".json",
    .prepare = [](const AssetFile& file) { return std::make_shared<const Json>(file.Parse()); },
    .finish =
        [](const std::string& key, const AnyAssetKind::Any& json) {
          auto data =
              std::make_shared<SkeletonData>(SkeletonData::Read(*static_cast<const Json*>(json.get())));
          // The file can't carry its own name, since Read refuses unknown members; the asset key
          // supplies it.
          data->name = key;
          return std::shared_ptr<const SkeletonData>(std::move(data));
        },
    .kept = true,
}};

// Covers what Read leaves open: whether the pictures named by slots, skins and animation keys
// exist. The first missing one throws.
const AssetCheck pictures("skeletons/", [](const AssetFile& file) {
  const SkeletonData data = SkeletonData::Read(file.Parse());
  const auto look = [&file](Name picture) {
    // Empty names must pass: a region may go without a picture, and keys of angle, place, scale
    // and color timelines never have one.
    if (picture.Empty() || Pictures::Has(picture)) return;
    throw std::runtime_error(file.path + ": there is no picture '" + picture.Text() + "'");
  };
  for (const SlotData& slot : data.slots) look(slot.region.picture.name);
  for (const Skin& skin : data.skins) {
    for (const auto& [slot, region] : skin.regions) look(region.picture.name);
  }
  for (const Animation& animation : data.animations) {
    for (const Timeline& timeline : animation.timelines) {
      for (const Timeline::Key& key : timeline.keys) look(key.picture);
    }
  }
});

}  // namespace

void Value<SkeletonRef>::Read(SkeletonRef& to, const Json& from, Reading&) {
  to.name = Name(from.Text());
  // An empty name is accepted and means no skeleton; any other must belong to an existing file.
  if (to && !AssetExists<SkeletonData>(from.Text())) {
    throw JsonError(from, "there is no skeleton '" + from.Text() + "'");
  }
}

}  // namespace engine

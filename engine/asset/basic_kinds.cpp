// The kinds that every game has: texts and JSON by their path below the assets, and templates.
#include "engine/asset/assets.h"
#include "engine/object/template.h"

namespace engine {
namespace {

const AssetKind<std::string> texts{{
    .read = [](const AssetFile& file) { return std::make_shared<const std::string>(file.bytes); },
}};

const AssetKind<Json> jsons{{
    .ending = ".json",
    .read = [](const AssetFile& file) { return std::make_shared<const Json>(file.Parse()); },
}};

const AssetKind<Template> templates{{
    .folder = "templates",
    .ending = ".json",
    .finish =
        [](const std::string& key, const AnyAssetKind::Any&) {
          return std::shared_ptr<const Template>(std::shared_ptr<void>(),
                                                 &Templates::Get().Read(key));  // it owns them
        },
    .kept = true,
}};

}  // namespace
}  // namespace engine

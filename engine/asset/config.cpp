/*
 * Turns config files into records of described classes. ParseConfig lays a file's JSON over the
 * one it extends, ReadConfig picks the class and fills a new record, and FindConfig compares that
 * class with the one asked for before it gives out an untyped pointer.
 */
#include "engine/asset/config.h"

#include "engine/file/files.h"
#include "engine/object/game.h"

namespace engine {
namespace {

std::shared_ptr<const Json> ParseConfig(const AssetFile& file) {
  Json json = file.Parse();
  const Json* extends = json.Find("extends");
  if (!extends) return std::make_shared<const Json>(std::move(json));

  // From ".../config/ships/comet.json" and the key "ships/comet" this leaves ".../config/", so
  // `extends` is named from there and not from the file's own folder.
  const std::string folder = file.path.substr(0, file.path.rfind(file.key));
  const std::string path = folder + extends->Text() + ".json";
  const std::optional<std::string> text = ReadFile(path);
  if (!text) throw JsonError(*extends, "there is no config/" + extends->Text() + ".json");
  Json whole = Json::Parse(*text, path);
  if (whole.Find("extends"))
    throw JsonError(*extends, "'" + extends->Text() + "' extends another file itself");
  // Merges the top level alone: a list or object given here replaces the inherited one whole. A
  // "class" is inherited too.
  for (const auto& [key, value] : json.Members()) whole[key] = value;
  whole.Members().Remove("extends");
  return std::make_shared<const Json>(std::move(whole));
}

std::shared_ptr<const ConfigRecord> ReadConfig(const std::string& name, const AnyAssetKind::Any& parsed) {
  Json json = *static_cast<const Json*>(parsed.get());
  // Without a slash, npos + 1 is 0 and the whole name is the class.
  const std::string called = json.TextOr("class", name.substr(name.rfind('/') + 1));
  const ClassInfo* info = Classes::Find(called, json);
  if (!info || !info->record) throw JsonError(json, "there is no record class '" + called + "'");
  json.Members().Remove("class");
  auto config = std::make_shared<ConfigRecord>(ConfigRecord{info, info->record()});
  Reading reading;
  ReadFields(*info, config->record.get(), json, reading);
  return config;
}

const AssetKind<ConfigRecord> configs{{
    .folder = "config",
    .ending = ".json",
    .prepare = &ParseConfig,
    .finish = ReadConfig,
    .kept = true,
}};

}  // namespace

const void* FindConfig(const std::string& name, const ClassInfo& info) {
  const Asset<ConfigRecord> config = LoadNow<ConfigRecord>(name);
  if (config->info != &info) {
    throw std::runtime_error("config/" + name + ".json is a " + config->info->name + ", no " + info.name);
  }
  return config->record.get();
}

}  // namespace engine

/*
 * Reads a table's JSON from the assets and turns each part written as columns and rows into
 * records before Get reads it into a type.
 */
#include "standin/server/tables.h"

#include "engine/file/files.h"
#include "engine/value/rows.h"

namespace standin {
namespace {

void ExpandRows(engine::Json& json) {
  // The result is walked again below, as a cell may hold such a table itself.
  if (json.IsMap() && json.Find("columns") && json.Find("rows")) json = engine::RowsAsRecords(json);
  if (json.IsList()) {
    for (engine::Json& item : json.Items()) ExpandRows(item);
  } else if (json.IsMap()) {
    for (auto& [key, value] : json.Members()) ExpandRows(value);
  }
}

}  // namespace

engine::Json Tables::Load(const std::string& name) const {
  const std::string file = assets + "/config/" + name + ".json";
  const std::optional<std::string> text = engine::ReadFile(file);
  if (!text) throw std::runtime_error("there is no " + file);
  engine::Json json = engine::Json::Parse(*text, file);
  ExpandRows(json);
  return json;
}

}  // namespace standin

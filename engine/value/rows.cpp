/*
 * Turns a table of column names and value rows into a list of maps: columns ["id", "hp"] and row
 * [3, 40] give {"id": 3, "hp": 40}.
 */
#include "engine/value/rows.h"

namespace engine {

Json RowsAsRecords(const Json& table) {
  const Json::List& columns = table.At("columns").Items();
  Json records = Json::List();
  records.line = table.line;
  records.source = table.source;
  for (const Json& row : table.At("rows").Items()) {
    if (row.Items().size() != columns.size()) {
      throw JsonError(row, "a row of " + std::to_string(columns.size()) + " values was expected");
    }
    Json record = Json::Map();
    // The new maps take over the row's position, so that later errors about a record can name its
    // place in the source.
    record.line = row.line;
    record.source = row.source;
    for (size_t i = 0; i < columns.size(); ++i) record[columns[i].Text()] = row.Items()[i];
    records.Add(std::move(record));
  }
  return records;
}

}  // namespace engine

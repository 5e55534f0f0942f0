// Long tables of records in data: {"columns": [names], "rows": [[values]]}.
#pragma once

#include "engine/value/json.h"

namespace engine {

// The same as a list of maps. Throws JsonError if a row has another length than the columns.
Json RowsAsRecords(const Json& table);

}  // namespace engine

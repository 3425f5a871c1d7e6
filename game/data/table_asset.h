#pragma once

#include <string>

#include "game/app/util_convert.h"
#include "game/data/client_db.h"
#include "game/data/data_records.h"

// What a table's row, named by its number or id, gives or offers: its fields "asset_type", "asset_no" (in
// some tables "asset_idx"), "asset_grade" and "asset_quantity". Several assets of a row differ by a prefix.
template <class Row>
Asset ReadAsset(const char* table, const Row& row, const std::string& prefix = "") {
  const auto read = [&](const char* field) { return ClientDb::GetDBAttribute(table, row, prefix + field); };
  const int no = read("asset_no").ToInt();
  return {Util::ToAssetType(read("asset_type").ToString()), no != 0 ? no : read("asset_idx").ToInt(),
          read("asset_grade").ToInt(), read("asset_quantity").ToInt()};
}

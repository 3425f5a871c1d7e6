#pragma once

#include <string>

#include "game/app/util_convert.h"
#include "game/data/client_db.h"
#include "game/data/data_records.h"

// What a table's row, named by its number or id, gives or offers. Several assets of a row differ by a prefix.
template <class Row>
Asset ReadAsset(const char* table, const Row& row, const std::string& prefix = "",
                const char* number = "asset_no") {
  const auto read = [&](const char* field) { return ClientDb::GetDBAttribute(table, row, prefix + field); };
  return {Util::ToAssetType(read("asset_type").ToString()), read(number).ToInt(), read("asset_grade").ToInt(),
          read("asset_quantity").ToInt()};
}

// For who clears the stage with this grade for the first time.
inline Asset ReadStageReward(int stageNo, int grade) {
  return ReadAsset("stage", stageNo, "grade" + std::to_string(grade) + "_", "asset_idx");
}

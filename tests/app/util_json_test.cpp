/*
 * Three million nested brackets would overflow a recursive parser's stack; without an object,
 * GetJsonInt falls back to its default.
 */
#include "game/app/util_json.h"

#include <gtest/gtest.h>

TEST(UtilJson, BracketsOfAnyDepthEndNothing) {
  const std::string open(3'000'000, '['), close(3'000'000, ']');
  rapidjson::Document document;
  EXPECT_FALSE(Util::ParseJson(open, document));
  EXPECT_EQ(Util::GetJsonInt(document, "status", 7), 7);
  EXPECT_TRUE(Util::ParseJson(open + close, document));
  EXPECT_EQ(Util::GetJsonInt(document, "status", 7), 7);
}

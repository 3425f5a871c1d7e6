/*
 * Checks the text helpers: formatting, numbers for display, splitting, replacing and cutting.
 * Formats may come from language packs, so FormatText must cope with any placeholder and any
 * number of values. Several helpers write into a text or list of the caller, and the tests show
 * which of them replace its content and which add to it.
 */
#include "game/app/util_text.h"

#include <gtest/gtest.h>

#include <limits>

namespace {

using Util::FormatText;

TEST(FormatText, FillsOnlyWhatItKnows) {
  struct Case {
    std::string format;
    std::vector<Util::FormatValue> values;
    std::string expected;
  };
  // Each known placeholder takes the next value. If the value does not fit, the placeholder stays
  // but the value is used up: in "%d gold for %s", "text" is spent on %d and "you" still reaches
  // %s. A placeholder without a value, or with too large a width or precision, stays as well.
  const Case cases[] = {
      {"Level %d of %i, %u%%", {3, 10, 50u}, "Level 3 of 10, 50%"},
      {"[%5d|%-5d|%05d|%+d|%.3d]", {42, 42, 42, 42, 7}, "[   42|42   |00042|+42|007]"},
      {"%s is %s and %s", {"A", 7, 1.5}, "A is 7 and 1.5"},
      {"[%6s|%-6s|%.2s]", {"abc", "abc", "abc"}, "[   abc|abc   |ab]"},
      {"%.4s!", {"가나"}, "가!"},  // no half characters
      {"%f %.1f %g", {2, 0.25, 0.5}, "2.000000 0.2 0.5"},
      {"%d", {2.9}, "2"},
      {"%d", {std::numeric_limits<double>::quiet_NaN()}, "0"},
      // Whatever else a pack brings stays as it stands.
      {"%n %x %p %ld %hhn %*d %1$s", {1, 2, 3}, "%n %x %p %ld %hhn %*d %1$s"},
      {"%d gold for %s", {"text", "you"}, "%d gold for you"},
      {"%s and %s", {"one"}, "one and %s"},
      {"%100d %.100f %999999999s", {1, 2, 3}, "%100d %.100f %999999999s"},
      {"100% sure, %", {1}, "100% sure, %"},
      {"%99", {1}, "%99"},
      {"none", {1, 2}, "none"},
      {"", {}, ""},
  };
  for (const Case& c : cases) EXPECT_EQ(FormatText(c.format, c.values), c.expected) << c.format;

  std::string large(100000, 'x');
  // The result must not be limited by a fixed buffer.
  EXPECT_EQ(FormatText("%s%s", {large, large}).size(), 200000u);
  // 301 digits, the point and six decimals make 308.
  EXPECT_EQ(FormatText("%f", {1e300}).size(), 308u);
}

TEST(UtilText, WritesNumbersForThePlayer) {
  std::string text;
  for (auto [number, expected] : {std::pair(0, "0"), {100, "100"}, {1000, "1,000"}, {1234567, "1,234,567"}}) {
    Util::Int2IncludeCommasString(number, text);
    EXPECT_EQ(text, expected);
  }
  // Int2IncludeCommasString replaced the text above, while this one puts the number in front of
  // what is there.
  text = " in all";
  Util::Float2IncludeCommaString(9999.99f, text);
  EXPECT_EQ(text, "9,999.99 in all");
  EXPECT_EQ(Util::GetPriceString(5), "4.99$");
  EXPECT_EQ(Util::GetPriceString(1000), "999.99$");
  EXPECT_EQ(Util::GetPriceString(10000), "9,999.99$");

  // 90061 is 86400 + 3600 + 60 + 1; the odd second is dropped.
  auto time = Util::CalcElapsedTime(90061);
  EXPECT_EQ(std::tuple(time.days, time.hours, time.minutes), std::tuple(1, 1, 1));
  EXPECT_EQ(Util::ConvertIntegerValueListToJsonArray({1, -2}), "[\n    \"1\",\n    \"-2\"\n]");
  EXPECT_EQ(Util::ConvertIntegerValueListToJsonArray({}), "[]");
}

TEST(UtilText, SplitsAndTrims) {
  using Pieces = std::vector<std::string>;
  struct Case {
    std::string text;
    const char* separator;
    Pieces expected;
  };
  const Case cases[] = {
      {"fire, water", ",", {"fire", "water"}},
      {"a,,b", ",", {"a", "", "b"}},
      {"a,", ",", {"a", ""}},
      {"", ",", {""}},
      {"a//b", "//", {"a", "b"}},
      {" a,b ", "", {"a,b"}},
  };
  // Pieces are trimmed, and empty ones are kept, also after a closing separator, so positions stay
  // reliable.
  for (const Case& c : cases) {
    Pieces pieces;
    Util::Split(c.text, c.separator, pieces);
    EXPECT_EQ(pieces, c.expected) << c.text;
  }
  std::vector<int> numbers = {9};
  // Numbers are added behind the 9 already there; a piece that is no number counts as 0 and keeps
  // its place.
  Util::SplitToInt("3,x, 5", ",", numbers);
  EXPECT_EQ(numbers, (std::vector{9, 3, 0, 5}));

  // Spaces are trimmed but tabs are not.
  std::string text = "\ta b ";
  Util::Trim(text);
  EXPECT_EQ(text, "\ta b");
  text = "   ";
  Util::Trim(text);
  EXPECT_EQ(text, "");

  std::map<std::string, std::string> params;
  // What stands before the ? is ignored. A value starts after the first =, the first of two equal
  // names wins, and a name without = becomes its own value.
  Util::SplitUrlToParams("page?a=1&b=2=3&a=3&flag", params);
  EXPECT_EQ(params, (std::map<std::string, std::string>{{"a", "1"}, {"b", "2=3"}, {"flag", "flag"}}));
}

TEST(UtilText, EditsTexts) {
  struct Case {
    std::string text, from, to, expected;
  };
  // The last case goes from aaaa over aaa and aa to a, while the second must not replace the
  // letters it has just put in.
  const Case cases[] = {
      {"a//b//c", "//", "\n", "a\nb\nc"},
      {"aaa", "a", "aa", "aaaaaa"},  // comes to an end
      {"abc", "", "x", "abc"},
      {"aaaa", "aa", "a", "a"},  // what a replacement makes with the rest is replaced as well
  };
  for (const Case& c : cases) {
    std::string text = c.text;
    Util::ReplaceString(text, c.from, c.to);
    EXPECT_EQ(text, c.expected) << c.text;
  }

  // Counts characters, not bytes: two of é and à take four bytes, two Korean ones six.
  EXPECT_EQ(Util::CutUTF8String("éàü", 2), "éà");
  EXPECT_EQ(Util::CutUTF8String("éàü", 3), "éàü");
  EXPECT_EQ(Util::CutUTF8String("가나다", 2), "가나");
  // 0xE0 announces three bytes but the text ends there, so cutting must not read beyond it.
  EXPECT_EQ(Util::CutUTF8String("a\xE0", 2), "a\xE0");  // the last character is cut off
  EXPECT_EQ(Util::CutUTF8String("a\xE0", 5), "a\xE0");
  EXPECT_EQ(Util::Hash("Gold"), Util::Hash("gOLD"));
  // Starting from 0, each step multiplies by the FNV prime and XORs the next letter, with unsigned
  // overflow. 65 and 66 are the capitals, so small letters are raised first.
  EXPECT_EQ(Util::Hash("AB"), (65u * 16777619u) ^ 66u);
}

}  // namespace

/*
 * Turns numbers into captions and texts back into numbers, and cuts, splits and edits strings.
 * FormatText copies the format up to a "%", lets ReadPlaceholder parse what follows and Fill
 * append the next value. The format that snprintf gets is put together by PrintNumber from the
 * parsed parts, not taken from the caption. The functions that read lists and URLs build on Split,
 * which trims its pieces, and those that write commas share GroupDigits.
 */
#include "game/app/util_text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <string_view>

#include "engine/base/utf8.h"
#include "game/app/util_json.h"

namespace Util {
namespace {

// A placeholder as far as it may be filled: flags, width and precision up to 99, and the kind.
struct Placeholder {
  std::string flags;
  // Width 0 and precision -1 mean that the format gives none.
  int width = 0, precision = -1;
  char conversion = 0;
  size_t length = 0;  // in the format, with the "%"; 0 when it is none of ours
};

// Up to two digits; -1 for more.
int ReadSmallNumber(std::string_view text, size_t& position) {
  // Without digits the result is 0, so "%.f" has precision 0, as in printf.
  int number = 0;
  for (int digits = 0; position < text.size() && text[position] >= '0' && text[position] <= '9'; ++position) {
    if (++digits > 2) return -1;
    number = number * 10 + text[position] - '0';
  }
  return number;
}

Placeholder ReadPlaceholder(std::string_view text) {
  Placeholder result;
  size_t position = 1;
  while (position < text.size() && std::string_view("-+ #0").find(text[position]) != std::string_view::npos) {
    // A repeated flag is kept once, so the format built from the flags stays short.
    if (result.flags.find(text[position]) == std::string::npos) result.flags += text[position];
    ++position;
  }
  result.width = ReadSmallNumber(text, position);
  if (position < text.size() && text[position] == '.') {
    result.precision = ReadSmallNumber(text, ++position);
    if (result.precision < 0) return {};
  }
  // Either the width has more than two digits or the text ends before the kind, as in "50%".
  if (result.width < 0 || position == text.size()) return {};
  result.conversion = text[position];
  if (std::string_view("diusfg").find(result.conversion) == std::string_view::npos) return {};
  // "100% sure" is no placeholder.
  if (result.conversion == 's' && result.flags.find(' ') != std::string::npos) return {};
  result.length = position + 1;
  return result;
}

// The type of number must match the conversion: long long for "lld", double for "f" and "g".
template <class Number>
std::string PrintNumber(const Placeholder& placeholder, const char* conversion, Number number) {
  std::string format = "%" + placeholder.flags;
  if (placeholder.width > 0) format += std::to_string(placeholder.width);
  if (placeholder.precision >= 0) format += "." + std::to_string(placeholder.precision);
  format += conversion;
  // The first call only measures. The second writes, and its extra byte is the terminator, which
  // falls on the string's own.
  std::string result(std::snprintf(nullptr, 0, format.c_str(), number), '\0');
  std::snprintf(result.data(), result.size() + 1, format.c_str(), number);
  return result;
}

// Width counts bytes, not characters, so a Korean syllable in UTF-8 takes up three. Of the flags
// only "-" matters here: "%-5s" puts three spaces behind "ab", "%5s" in front of it.
std::string PrintText(const Placeholder& placeholder, std::string text) {
  if (placeholder.precision >= 0) text = engine::CutAtByte(std::move(text), placeholder.precision);
  size_t missing = std::max<int>(placeholder.width - static_cast<int>(text.size()), 0);
  bool left = placeholder.flags.find('-') != std::string::npos;
  text.insert(left ? text.size() : 0, missing, ' ');
  return text;
}

// Casting NaN or a number beyond the range of long long is undefined, so NaN becomes 0 and the
// rest is held just inside the range.
long long ToInteger(double number) {
  if (std::isnan(number)) return 0;
  return static_cast<long long>(std::clamp(number, -9.2e18, 9.2e18));
}

std::string ToDecimal(double number) {
  // Enough for any double without an exponent: the largest have 309 digits before the point, the
  // smallest take fewer than 350 characters in all.
  char digits[400];
  auto end = std::to_chars(digits, digits + sizeof digits, number, std::chars_format::fixed).ptr;
  return std::string(digits, end);
}

// False when the value does not fit the placeholder.
bool Fill(const Placeholder& placeholder, const FormatValue& argument, std::string& out) {
  // Exactly one of the three pointers is set, so *real is read only after the other two have been
  // ruled out.
  const auto* integer = std::get_if<long long>(&argument.value);
  const auto* real = std::get_if<double>(&argument.value);
  const auto* text = std::get_if<std::string>(&argument.value);
  switch (placeholder.conversion) {
    case 's':
      out += PrintText(placeholder, text ? *text : integer ? std::to_string(*integer) : ToDecimal(*real));
      return true;
    case 'f':
    case 'g': {
      if (text) return false;
      const char conversion[] = {placeholder.conversion, 0};
      out += PrintNumber(placeholder, conversion, integer ? static_cast<double>(*integer) : *real);
      return true;
    }
    // Covers d, i and u alike. All are printed as signed, so a negative value keeps its minus even
    // with %u.
    default:
      if (text) return false;
      out += PrintNumber(placeholder, "lld", integer ? *integer : ToInteger(*real));
      return true;
  }
}

// Puts a "," before every group of three digits.
std::string GroupDigits(std::string digits) {
  // Keeps a comma from following the minus: in "-123456" one goes in at 4, and the next place, 1,
  // is not above first.
  int first = digits[0] == '-' ? 1 : 0;
  for (int position = static_cast<int>(digits.size()) - 3; position > first; position -= 3) {
    digits.insert(position, ",");
  }
  return digits;
}

}  // namespace

std::string FormatText(const std::string& format, const std::vector<FormatValue>& values) {
  std::string result;
  size_t next = 0;
  for (size_t position = 0; position < format.size();) {
    size_t percent = std::min(format.find('%', position), format.size());
    result.append(format, position, percent - position);
    position = percent;
    if (position == format.size()) break;
    if (format.compare(position, 2, "%%") == 0) {
      result += '%';
      position += 2;
      continue;
    }
    Placeholder placeholder = ReadPlaceholder(std::string_view(format).substr(position));
    // At least the "%" itself is copied, so the loop always moves on; what follows it then passes
    // as plain text.
    size_t length = std::max<size_t>(placeholder.length, 1);
    // A value is used up even when it does not fit its placeholder, which then stays in the text.
    // When the values run out, the rest stays too: "%d/%d" with only 3 gives "3/%d".
    bool filled = placeholder.length > 0 && next < values.size() && Fill(placeholder, values[next++], result);
    if (!filled) result.append(format, position, length);
    position += length;
  }
  return result;
}

std::string Int2Str(int number) {
  return std::to_string(number);
}

std::string Int2IncludeCommasString(int number) {
  std::string text;
  Int2IncludeCommasString(number, text);
  return text;
}

void Int2IncludeCommasString(int number, std::string& out) {
  out = GroupDigits(std::to_string(number));
}

void Float2IncludeCommaString(float number, std::string& out) {
  std::string text = FormatText("%.2f", {number});
  // Two decimals put the point third from the end: "9999.99" splits into "9999" and ".99".
  size_t point = text.size() - 3;
  out = GroupDigits(text.substr(0, point)) + text.substr(point) + out;
}

std::string GetPriceString(int dollars) {
  std::string price;
  Float2IncludeCommaString(static_cast<float>(dollars) - 0.01f, price);
  return price + "$";
}

// The seconds left over are dropped: 90061 gives 1 day, 1 hour and 1 minute.
ElapsedTime CalcElapsedTime(long seconds) {
  return {static_cast<int>(seconds / 86400), static_cast<int>(seconds % 86400 / 3600),
          static_cast<int>(seconds % 3600 / 60)};
}

std::string ConvertIntegerValueListToJsonArray(const std::vector<int>& values) {
  rapidjson::Document array(rapidjson::kArrayType);
  for (int value : values) {
    // The allocator makes RapidJSON copy the text, which is needed because the temporary string is
    // gone after this statement.
    array.PushBack(rapidjson::Value(Int2Str(value).c_str(), array.GetAllocator()), array.GetAllocator());
  }
  return ToPrettyJson(array);
}

// Reads as far as the digits go: "12abc" gives 12, and text without a leading number gives 0.
int Str2Int(const std::string& text) {
  return static_cast<int>(std::strtol(text.c_str(), nullptr, 10));
}

float Str2Float(const std::string& text) {
  return static_cast<float>(std::strtod(text.c_str(), nullptr));
}

void Trim(std::string& text) {
  // When there are only spaces, npos + 1 wraps to 0 and the whole text is erased.
  text.erase(std::min(text.find_last_not_of(' ') + 1, text.size()));
  text.erase(0, text.find_first_not_of(' '));
}

void Split(const std::string& text, const char* separator, std::vector<std::string>& out) {
  size_t length = std::string_view(separator).size();
  size_t start = 0, end;
  do {
    // An empty separator gives the whole text as one piece. Empty pieces are kept: "a,,b" gives
    // three, and an empty text gives one, which SplitToInt turns into a 0.
    end = length > 0 ? text.find(separator, start) : std::string::npos;
    std::string piece = text.substr(start, end == std::string::npos ? end : end - start);
    Trim(piece);
    out.push_back(std::move(piece));
    start = end + length;
  } while (end != std::string::npos);
}

void SplitToInt(const std::string& text, const char* separator, std::vector<int>& out) {
  std::vector<std::string> pieces;
  Split(text, separator, pieces);
  for (const std::string& piece : pieces) out.push_back(Str2Int(piece));
}

void FillIndices(const std::string& text, std::vector<int>& out) {
  SplitToInt(text, ",", out);
}

void SplitUrlToParams(const std::string& url, std::map<std::string, std::string>& params) {
  size_t question = url.find('?');
  if (question == std::string::npos) return;
  std::vector<std::string> pieces;
  Split(url.substr(question + 1), "&", pieces);
  for (const std::string& piece : pieces) {
    size_t equals = piece.find('=');
    // A piece without "=" is both name and value, and emplace keeps the first of equal names:
    // "?a=1&b&a=2" gives a = 1 and b = b.
    params.emplace(piece.substr(0, equals), equals == std::string::npos ? piece : piece.substr(equals + 1));
  }
}

void ReplaceString(std::string& text, const std::string& from, const std::string& to) {
  if (from.empty()) return;
  // The text that a replacement makes together with what follows is replaced as well, unless that would
  // never end.
  size_t step = to.find(from) != std::string::npos ? to.size() : 0;
  // With step 0 the search resumes at the replacement itself, so two spaces replaced by one shrink
  // a run of four to a single space.
  for (size_t position = 0; (position = text.find(from, position)) != std::string::npos; position += step) {
    text.replace(position, from.size(), to);
  }
}

std::string CutUTF8String(const std::string& text, int characters) {
  size_t position = 0;
  for (; characters > 0 && position < text.size(); --characters) {
    unsigned char lead = text[position];
    // Continuation bytes and other bytes that cannot lead a character count as one character each.
    if (lead < 0xC0 || lead >= 0xFE) {
      position += 1;
    } else {
      position += lead < 0xE0 ? 2 : lead < 0xF0 ? 3 : lead < 0xF8 ? 4 : lead < 0xFC ? 5 : 6;
    }
  }
  // A character broken off at the end can push position past the text; substr then stops at its
  // end.
  return text.substr(0, position);
}

unsigned Hash(const char* text) {
  unsigned hash = 0;
  for (; *text; ++text) {
    unsigned char c = *text;
    // Only ASCII letters are folded: "a" and "A" both give 65.
    if (c >= 'a' && c <= 'z') c -= 'a' - 'A';
    hash = (hash * 16777619u) ^ c;
  }
  return hash;
}

}  // namespace Util

#pragma once

#include <map>
#include <string>
#include <variant>
#include <vector>

namespace Util {

// A value for a caption's placeholder: an integer, a double or a text.
struct FormatValue {
  FormatValue(int number) : value(static_cast<long long>(number)) {}
  FormatValue(long number) : value(static_cast<long long>(number)) {}
  FormatValue(long long number) : value(number) {}
  FormatValue(unsigned number) : value(static_cast<long long>(number)) {}
  FormatValue(double number) : value(number) {}
  FormatValue(const char* text) : value(std::string(text)) {}
  FormatValue(std::string text) : value(std::move(text)) {}
  std::variant<long long, double, std::string> value;
};

// Captions and table texts come from downloaded packs, so they never reach printf. This fills the values in
// order into %d, %i, %u, %s, %f and %g, with flags, width and precision up to 99; %% gives %. Whatever else
// stands in the format stays as it is.
//   Util::FormatText(caption, {level, name})
std::string FormatText(const std::string& format, const std::vector<FormatValue>& values);

// -- Numbers as the player reads them
std::string Int2Str(int number);
std::string Int2IncludeCommasString(int number);  // 1234567 gives 1,234,567
void Int2IncludeCommasString(int number, std::string& out);
void Float2IncludeCommaString(float number, std::string& out);  // in front of `out`: 9999.99 gives 9,999.99
std::string GetPriceString(int dollars);                        // 5 gives 4.99$
struct ElapsedTime {
  int days = 0, hours = 0, minutes = 0;
};
ElapsedTime CalcElapsedTime(long seconds);
std::string ConvertIntegerValueListToJsonArray(const std::vector<int>& values);  // of texts

// -- Reading. The splitting functions append to `out`.
int Str2Int(const std::string& text);
float Str2Float(const std::string& text);
void Trim(std::string& text);  // spaces only
void Split(const std::string& text, const char* separator, std::vector<std::string>& out);
void SplitToInt(const std::string& text, const char* separator, std::vector<int>& out);
void FillIndices(const std::string& text, std::vector<int>& out);  // separated by commas
void SplitUrlToParams(const std::string& url, std::map<std::string, std::string>& params);

// -- Editing
void ReplaceString(std::string& text, const std::string& from, const std::string& to);
std::string CutUTF8String(const std::string& text, int characters);
unsigned Hash(const char* text);  // the same for upper and lower case

}  // namespace Util

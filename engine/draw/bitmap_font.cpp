/*
 * Reads a text font file line by line into a BitmapFont and shares the result between its users.
 * The first word of a line decides what it gives: the line height, the picture or one character;
 * other lines are skipped. Load remembers fonts by weak pointers, so a font ends with its last
 * holder and is read anew when asked for after that.
 */
#include "engine/draw/bitmap_font.h"

#include <cmath>
#include <cstdlib>
#include <sstream>

#include "engine/base/log.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

// The value behind `key=` in a line, without its quotes; "" when there is none.
std::string FindText(const std::string& line, const std::string& key) {
  // The space and the "=" make the key match as a whole, so "x" doesn't find "xoffset=".
  const size_t found = line.find(" " + key + "=");
  if (found == line.npos) return "";
  size_t begin = found + key.size() + 2;
  const bool quoted = begin < line.size() && line[begin] == '"';
  begin += quoted;
  // In `char id=65 x=10` the key "id" is found at 4, the value begins at 8 and the next space is
  // at 10, which gives "65". At the end of the line `find` gives npos, and substr stops with the
  // line.
  return line.substr(begin, line.find(quoted ? '"' : ' ', begin) - begin);
}

float FindNumber(const std::string& line, const std::string& key) {
  const float number = std::strtof(FindText(line, key).c_str(), nullptr);
  return std::isfinite(number) ? number : 0;
}

std::shared_ptr<const BitmapFont> ReadFont(const std::string& path) {
  const std::optional<std::string> bytes = ReadFile(path);
  if (!bytes) return nullptr;
  auto font = std::make_shared<BitmapFont>();
  std::istringstream lines(*bytes);
  for (std::string line; std::getline(lines, line);) {
    if (!line.empty() && line.back() == '\r') line.pop_back();
    if (line.starts_with("common ")) font->lineHeight = FindNumber(line, "lineHeight");
    // Only the first page counts.
    if (line.starts_with("page ") && font->picturePath.empty())
      font->picturePath = path.substr(0, path.rfind('/') + 1) + FindText(line, "file");
    if (line.starts_with("char "))
      font->characters[static_cast<char32_t>(std::strtoul(FindText(line, "id").c_str(), nullptr, 10))] = {
          {FindNumber(line, "x"), FindNumber(line, "y"), FindNumber(line, "width"),
           FindNumber(line, "height")},
          FindNumber(line, "xoffset"),
          FindNumber(line, "yoffset"),
          FindNumber(line, "xadvance")};
  }
  if (font->characters.empty() || font->picturePath.empty()) {
    LogProblem("Not a font: %s", path.c_str());
    return nullptr;
  }
  return font;
}

std::map<std::string, std::weak_ptr<const BitmapFont>, std::less<>>& KnownFonts() {
  static auto* known = new std::map<std::string, std::weak_ptr<const BitmapFont>, std::less<>>;
  return *known;
}

}  // namespace

std::shared_ptr<const BitmapFont> BitmapFont::Load(const std::string& fntPath) {
  if (fntPath.empty()) return nullptr;
  std::weak_ptr<const BitmapFont>& place = KnownFonts()[fntPath];
  std::shared_ptr<const BitmapFont> font = place.lock();
  // A failed read leaves the place empty, so the next Load tries the file again.
  if (!font) place = font = ReadFont(fntPath);
  return font;
}

void BitmapFont::ForgetAll() {
  KnownFonts().clear();
}

}  // namespace engine

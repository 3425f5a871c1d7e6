/*
 * Splits a form body into names and values. Unescaping comes after the split, so %26 stays inside
 * its value.
 */
#include "server/form.h"

#include <cctype>
#include <cstdlib>

namespace loopback {
namespace {

std::string Unescape(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size(); ++i) {
    // A "%" without two hex digits stays as it is.
    bool isEscape = text[i] == '%' && i + 2 < text.size() &&
                    std::isxdigit(static_cast<unsigned char>(text[i + 1])) &&
                    std::isxdigit(static_cast<unsigned char>(text[i + 2]));
    if (isEscape) {
      plain += static_cast<char>(std::strtol(std::string(text.substr(i + 1, 2)).c_str(), nullptr, 16));
      i += 2;
    } else {
      plain += text[i];
    }
  }
  return plain;
}

}  // namespace

std::map<std::string, std::string> ParseForm(std::string_view body) {
  std::map<std::string, std::string> form;
  while (!body.empty()) {
    std::string_view pair = body.substr(0, body.find('&'));
    // The last pair has no "&" to remove, hence the minimum.
    body.remove_prefix(std::min(body.size(), pair.size() + 1));
    size_t equals = pair.find('=');
    // Pairs without "=" are skipped; a repeated name keeps its last value.
    if (equals != std::string_view::npos)
      form[Unescape(pair.substr(0, equals))] = Unescape(pair.substr(equals + 1));
  }
  return form;
}

}  // namespace loopback

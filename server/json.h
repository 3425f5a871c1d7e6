#pragma once

#include <rapidjson/document.h>

#include <string>

namespace loopback {

// Whatever reads JSON from outside reads it here: however deeply it is nested, the stack doesn't grow.
inline bool ParseJson(const std::string& text, rapidjson::Document& document) {
  return !document.Parse<rapidjson::kParseIterativeFlag>(text.data(), text.size()).HasParseError();
}

}  // namespace loopback

/*
 * Parses JSON, reads typed members from it and writes it out indented. The typed readers go
 * through GetJsonMember, so a missing member, a wrong type or a parent that is no object leads to
 * the same fallback. Returned pointers refer into the caller's document and are valid only while
 * it lives unchanged.
 */
#include "game/app/util_json.h"

#include <rapidjson/prettywriter.h>
#include <rapidjson/stringbuffer.h>

namespace Util {

bool ParseJson(const std::string& text, rapidjson::Document& document) {
  // The iterative parser keeps its state on the heap, so deeply nested text doesn't use up the
  // call stack.
  return !document.Parse<rapidjson::kParseIterativeFlag>(text.data(), text.size()).HasParseError();
}

const rapidjson::Value* GetJsonMember(const rapidjson::Value& object, const char* name) {
  // RapidJSON asserts when FindMember is called on anything but an object.
  if (!object.IsObject()) return nullptr;
  auto member = object.FindMember(name);
  return member == object.MemberEnd() ? nullptr : &member->value;
}

const rapidjson::Value* GetJsonObject(const rapidjson::Value& object, const char* name) {
  const auto* value = GetJsonMember(object, name);
  return value && value->IsObject() ? value : nullptr;
}

const rapidjson::Value* GetJsonArray(const rapidjson::Value& object, const char* name) {
  const auto* value = GetJsonMember(object, name);
  return value && value->IsArray() ? value : nullptr;
}

// Elements that are no int are left out, so positions can shift: [1, "a", 3] gives 1 and 3. A
// missing array gives an empty list, like an empty one.
std::vector<int> GetJsonInts(const rapidjson::Value& object, const char* name) {
  std::vector<int> numbers;
  if (const auto* array = GetJsonArray(object, name)) {
    for (const rapidjson::Value& element : array->GetArray()) {
      if (element.IsInt()) numbers.push_back(element.GetInt());
    }
  }
  return numbers;
}

std::vector<std::string> GetJsonStrings(const rapidjson::Value& object, const char* name) {
  std::vector<std::string> texts;
  if (const auto* array = GetJsonArray(object, name)) {
    for (const rapidjson::Value& element : array->GetArray()) {
      // The explicit length keeps zero characters inside the text.
      if (element.IsString()) texts.emplace_back(element.GetString(), element.GetStringLength());
    }
  }
  return texts;
}

int GetJsonInt(const rapidjson::Value& object, const char* name, int otherwise) {
  const auto* value = GetJsonMember(object, name);
  // IsInt refuses 3.0 and numbers beyond 32 bits, which therefore give the fallback.
  return value && value->IsInt() ? value->GetInt() : otherwise;
}

bool GetJsonBool(const rapidjson::Value& object, const char* name, bool otherwise) {
  const auto* value = GetJsonMember(object, name);
  // Only true and false count; a 0 or 1 gives the fallback.
  return value && value->IsBool() ? value->GetBool() : otherwise;
}

std::string GetJsonString(const rapidjson::Value& object, const char* name, const std::string& otherwise) {
  const auto* value = GetJsonMember(object, name);
  return value && value->IsString() ? std::string(value->GetString(), value->GetStringLength()) : otherwise;
}

std::string ToPrettyJson(const rapidjson::Value& value) {
  rapidjson::StringBuffer buffer;
  rapidjson::PrettyWriter<rapidjson::StringBuffer> writer(buffer);
  writer.SetIndent(' ', 4);
  value.Accept(writer);
  return std::string(buffer.GetString(), buffer.GetSize());
}

}  // namespace Util

#include "game/app/util_json.h"

#include <rapidjson/prettywriter.h>
#include <rapidjson/stringbuffer.h>

namespace Util {

bool ParseJson(const std::string& text, rapidjson::Document& document) {
  return !document.Parse<rapidjson::kParseIterativeFlag>(text.data(), text.size()).HasParseError();
}

const rapidjson::Value* GetJsonMember(const rapidjson::Value& object, const char* name) {
  if (!object.IsObject()) return nullptr;
  auto member = object.FindMember(name);
  return member == object.MemberEnd() ? nullptr : &member->value;
}

int GetJsonInt(const rapidjson::Value& object, const char* name, int otherwise) {
  const auto* value = GetJsonMember(object, name);
  return value && value->IsInt() ? value->GetInt() : otherwise;
}

bool GetJsonBool(const rapidjson::Value& object, const char* name, bool otherwise) {
  const auto* value = GetJsonMember(object, name);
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

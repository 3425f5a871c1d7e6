#pragma once

#include <rapidjson/document.h>

#include <string>
#include <vector>

namespace Util {

// False when the text is no JSON. Texts come from outside, so this is the way for all of them: it takes
// brackets of any depth, on which RapidJSON's usual way runs out of stack.
bool ParseJson(const std::string& text, rapidjson::Document& document);

// Members of a JSON object; the default when the value is no object, or the member is absent or of another
// kind.
int GetJsonInt(const rapidjson::Value& object, const char* name, int otherwise = 0);
bool GetJsonBool(const rapidjson::Value& object, const char* name, bool otherwise = false);
std::string GetJsonString(const rapidjson::Value& object, const char* name,
                          const std::string& otherwise = "");
const rapidjson::Value* GetJsonMember(const rapidjson::Value& object, const char* name);  // of any kind
const rapidjson::Value* GetJsonObject(const rapidjson::Value& object, const char* name);
const rapidjson::Value* GetJsonArray(const rapidjson::Value& object, const char* name);
// The elements of an array; those of another kind are left out.
std::vector<int> GetJsonInts(const rapidjson::Value& object, const char* name);
std::vector<std::string> GetJsonStrings(const rapidjson::Value& object, const char* name);

// JSON that stays on the device: indented with four spaces.
std::string ToPrettyJson(const rapidjson::Value& value);

}  // namespace Util

/*
 * Keeps settings as text in a map and saves them as one XML file in the private folder. Setters
 * change only the map; Flush and FlushInBackground write all of it, and Reload replaces it from
 * the file. A background write works on its own copy of the map, and writing_ holds the result of
 * the latest one, which itself waits for the one before.
 */
#include "engine/storage/user_defaults.h"

#include <charconv>
#include <pugixml.hpp>
#include <sstream>

#include "engine/base/log.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

std::string GetPath() {
  return GetPrivateFolder() + "user_defaults.xml";
}

template <class T>
std::string ToText(T number) {
  char text[64];
  return std::string(text, std::to_chars(text, text + sizeof text, number).ptr);
}

// Leading digits are enough: "12px" read as int gives 12. Text without a number in front, or a
// number too large for T, gives the fallback.
template <class T>
T ToNumber(const std::string* text, T otherwise) {
  if (!text) return otherwise;
  T number;
  auto [end, error] = std::from_chars(text->data(), text->data() + text->size(), number);
  return error == std::errc() ? number : otherwise;
}

}  // namespace

// The first call reads the file, so the private folder must be set before. The object is never
// deleted and can still be used while the program exits.
UserDefaults& UserDefaults::Get() {
  static auto* defaults = new UserDefaults;
  return *defaults;
}

const std::string* UserDefaults::Find(const std::string& key) const {
  auto found = values_.find(key);
  return found == values_.end() ? nullptr : &found->second;
}

bool UserDefaults::Has(const std::string& key) const {
  return Find(key);
}

bool UserDefaults::GetBool(const std::string& key, bool otherwise) const {
  const std::string* text = Find(key);
  // A stored text other than "true" counts as false; the fallback is only for a missing key.
  return text ? *text == "true" : otherwise;
}

int UserDefaults::GetInt(const std::string& key, int otherwise) const {
  return ToNumber(Find(key), otherwise);
}

float UserDefaults::GetFloat(const std::string& key, float otherwise) const {
  return ToNumber(Find(key), otherwise);
}

double UserDefaults::GetDouble(const std::string& key, double otherwise) const {
  return ToNumber(Find(key), otherwise);
}

std::string UserDefaults::GetString(const std::string& key, const std::string& otherwise) const {
  const std::string* text = Find(key);
  return text ? *text : otherwise;
}

void UserDefaults::SetBool(const std::string& key, bool value) {
  values_[key] = value ? "true" : "false";
}

void UserDefaults::SetInt(const std::string& key, int value) {
  values_[key] = ToText(value);
}

void UserDefaults::SetFloat(const std::string& key, float value) {
  values_[key] = ToText(value);
}

void UserDefaults::SetDouble(const std::string& key, double value) {
  values_[key] = ToText(value);
}

void UserDefaults::SetString(const std::string& key, const std::string& value) {
  values_[key] = value;
}

void UserDefaults::Remove(const std::string& key) {
  values_.erase(key);
}

// Texts stand in attributes: there line feeds and tabs survive.
bool UserDefaults::Write(const Values& values, const std::string& path) {
  pugi::xml_document document;
  pugi::xml_node root = document.append_child("defaults");
  for (const auto& [key, value] : values) {
    pugi::xml_node entry = root.append_child("value");
    entry.append_attribute("key") = key.c_str();
    entry.append_attribute("is") = value.c_str();
  }
  std::ostringstream text;
  document.save(text, " ", pugi::format_default, pugi::encoding_utf8);
  const std::string bytes = text.str();
  return WriteFileAtomically(path, bytes.data(), bytes.size());
}

bool UserDefaults::Flush() {
  // Without this wait an older copy could still be renamed over the newer file.
  FinishWriting();
  const bool written = Write(values_, GetPath());
  if (!written) LogProblem("Can't write the user defaults");
  return written;
}

// One write follows the other, and nobody waits here for either.
void UserDefaults::FlushInBackground() {
  // Moving the earlier future into the task leaves writing_ empty; assigning over a running one
  // would block here until it ended. The map and the path are copied on the calling thread.
  writing_ = std::async(std::launch::async,
                        [earlier = std::move(writing_), values = values_, path = GetPath()]() mutable {
                          // A failed earlier write doesn't prevent this one, but its failure is
                          // passed on until FinishWriting logs it.
                          const bool written = !earlier.valid() || earlier.get();
                          return Write(values, path) && written;
                        });
}

void UserDefaults::FinishWriting() {
  // get empties writing_, so a second call returns at once.
  if (writing_.valid() && !writing_.get()) LogProblem("Can't write the user defaults");
}

void UserDefaults::Reload() {
  FinishWriting();
  values_.clear();
  auto bytes = ReadFile(GetPath(), true);
  if (!bytes) return;
  pugi::xml_document document;
  if (!document.load_buffer(bytes->data(), bytes->size(), pugi::parse_default, pugi::encoding_utf8))
    LogProblem("The user defaults are damaged; what can be read of them counts");
  for (pugi::xml_node entry : document.child("defaults").children("value"))
    values_[entry.attribute("key").value()] = entry.attribute("is").value();
}

}  // namespace engine

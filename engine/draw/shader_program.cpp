#include "engine/draw/shader_program.h"

namespace engine {

struct ShaderProgram::State {};
ShaderProgram::ShaderProgram() : state_(new State) {}
ShaderProgram::~ShaderProgram() {
  delete state_;
}
bool ShaderProgram::InitWithFiles(const std::string&, const std::string&) {
  return false;
}
bool ShaderProgram::InitWithSources(const char*, const char*) {
  return false;
}
void ShaderProgram::Reset() {}
void ShaderProgram::AddAttribute(const std::string&, int) {}
bool ShaderProgram::Link() {
  return false;
}
void ShaderProgram::UpdateUniforms() {}
int ShaderProgram::GetUniformLocation(const std::string&) {
  return -1;
}
void ShaderProgram::SetUniform(int, float) {}
void ShaderProgram::SetUniform(int, float, float) {}
void ShaderProgram::SetUniform(int, float, float, float, float) {}
unsigned ShaderProgram::GetGlName() const {
  return 0;
}

ShaderCache& ShaderCache::Get() {
  static auto* cache = new ShaderCache;
  return *cache;
}
ShaderProgram* ShaderCache::GetDefault() {
  return nullptr;
}
ShaderProgram* ShaderCache::Find(const std::string&) const {
  return nullptr;
}
void ShaderCache::Add(const std::string&, ShaderProgram*) {}
void ShaderCache::ReloadDefaults() {}
void ShaderCache::RemoveAll() {}

}  // namespace engine

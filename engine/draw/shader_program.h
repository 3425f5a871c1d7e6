#pragma once

#include <map>
#include <string>

#include "engine/base/object.h"

namespace engine {

// A vertex and a fragment shader. The engine keeps `u_matrix` and `u_texture` up to date; colours come
// premultiplied. One that does not compile draws like the default program.
class ShaderProgram : public Object {
 public:
  static constexpr int kPositionAttribute = 0;  // a_position
  static constexpr int kColorAttribute = 1;     // a_color
  static constexpr int kTexCoordAttribute = 2;  // a_texCoord

  ShaderProgram();
  ~ShaderProgram() override;

  bool InitWithFiles(const std::string& vertexPath, const std::string& fragmentPath);
  bool InitWithSources(const char* vertexSource, const char* fragmentSource);
  void Reset();  // forgets everything, to be initialised again in place
  void AddAttribute(const std::string& name, int index);
  bool Link();
  void UpdateUniforms();  // finds the standard uniforms after linking

  int GetUniformLocation(const char* name);
  void SetUniform(int location, float value);
  void SetUniform(int location, float x, float y);
  void SetUniform(int location, float x, float y, float z, float w);
  void SetUniform(const char* name, float value) { SetUniform(GetUniformLocation(name), value); }

  unsigned GetGlName() const;  // 0 unless it was linked
  int GetMatrixLocation() const;

 private:
  void SetUniformInt(int location, int value);

  struct State;
  State* state_;
};

class ShaderCache {
 public:
  static ShaderCache& Get();
  ShaderProgram* GetDefault();
  ShaderProgram* GetGrey();  // for pictures that lose their colour, but not all of their light, when tinted
  ShaderProgram* Find(const std::string& key) const;
  void Add(const std::string& key, ShaderProgram* program);
  void ReloadDefaults();  // after a lost context
  void RemoveAll();

 private:
  ShaderCache() = default;
  std::map<std::string, Ref<ShaderProgram>, std::less<>> programs_;
  Ref<ShaderProgram> default_, grey_;
};

}  // namespace engine

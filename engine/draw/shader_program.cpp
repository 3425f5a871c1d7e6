/*
 * Builds shader programs from two sources and keeps the engine's own ones. A program goes through
 * a fixed order, as in Build: sources, attribute positions, Link, UpdateUniforms. Each step does
 * nothing useful unless the one before succeeded, and GetGlName gives 0 until linking has worked,
 * which callers take as the sign to use the default program. ShaderCache makes the default and
 * grey programs when first asked for and rebuilds them in place, so pointers to them outlive a
 * reload.
 */
#include "engine/draw/shader_program.h"

#include <GLES2/gl2.h>

#include "engine/base/log.h"
#include "engine/draw/gl_name.h"
#include "engine/storage/files.h"

namespace engine {

struct ShaderProgram::State {
  GlName program;
  // Kept apart from the name, because a program exists before it is linked and also when linking
  // failed.
  bool linked = false;
  int matrixLocation = -1;
};

namespace {

// Gives 0 after logging the reason, and leaves no shader behind in that case.
unsigned Compile(unsigned kind, const char* source) {
  const unsigned shader = glCreateShader(kind);
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  GLint compiled = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
  if (compiled) return shader;
  char reason[512] = "";
  glGetShaderInfoLog(shader, sizeof reason, nullptr, reason);
  LogProblem("A shader does not compile: %s", reason);
  glDeleteShader(shader);
  return 0;
}

}  // namespace

ShaderProgram::ShaderProgram() : state_(new State) {}

ShaderProgram::~ShaderProgram() {
  Reset();
  delete state_;
}

// When a file can't be read, the program stays as it was, because InitWithSources, which resets
// it, is not reached.
bool ShaderProgram::InitWithFiles(const std::string& vertexPath, const std::string& fragmentPath) {
  const auto vertex = ReadFile(vertexPath), fragment = ReadFile(fragmentPath);
  return vertex && fragment && InitWithSources(vertex->c_str(), fragment->c_str());
}

// Gives true once both shaders compile; the program still has to be linked. The old one is gone
// even when this fails.
bool ShaderProgram::InitWithSources(const char* vertexSource, const char* fragmentSource) {
  Reset();
  if (!HasGl()) return false;
  const unsigned vertex = Compile(GL_VERTEX_SHADER, vertexSource);
  const unsigned fragment = Compile(GL_FRAGMENT_SHADER, fragmentSource);
  if (vertex && fragment) {
    state_->program = GlName::Of(glCreateProgram());
    glAttachShader(state_->program.name, vertex);
    glAttachShader(state_->program.name, fragment);
  }
  // The program keeps what it needs.
  if (vertex) glDeleteShader(vertex);
  if (fragment) glDeleteShader(fragment);
  return state_->program.IsAlive();
}

void ShaderProgram::Reset() {
  // The state also returns to unlinked with no matrix location, so nothing found in the old
  // program is used with a new one.
  if (state_->program.IsAlive() && HasGl()) glDeleteProgram(state_->program.name);
  *state_ = {};
}

// Counts from the next Link on, so it belongs between the sources and Link.
void ShaderProgram::AddAttribute(const std::string& name, int index) {
  if (state_->program.IsAlive()) glBindAttribLocation(state_->program.name, index, name.c_str());
}

bool ShaderProgram::Link() {
  if (!state_->program.IsAlive()) return false;
  const unsigned program = state_->program.name;
  glLinkProgram(program);
  GLint linked = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &linked);
  // Set to false on failure too, so that relinking a program that worked does not leave it looking
  // usable.
  state_->linked = linked;
  if (!linked) {
    char reason[512] = "";
    glGetProgramInfoLog(program, sizeof reason, nullptr, reason);
    LogProblem("A shader program does not link: %s", reason);
  }
  return linked;
}

// Locations belong to one linking and have to be looked up again after each. A shader without one
// of these uniforms gets -1, which is passed over when values are set.
void ShaderProgram::UpdateUniforms() {
  state_->matrixLocation = GetUniformLocation("u_matrix");
  // The first texture unit is the only one in use.
  SetUniformInt(GetUniformLocation("u_texture"), 0);
}

int ShaderProgram::GetUniformLocation(const char* name) {
  return GetGlName() ? glGetUniformLocation(GetGlName(), name) : -1;
}

void ShaderProgram::SetUniformInt(int location, int value) {
  if (location < 0 || !GetGlName()) return;
  // glUniform writes to the program in use, so this one must be made current first, and it remains
  // so afterwards.
  glUseProgram(GetGlName());
  glUniform1i(location, value);
}

void ShaderProgram::SetUniform(int location, float value) {
  if (location < 0 || !GetGlName()) return;
  glUseProgram(GetGlName());
  glUniform1f(location, value);
}

void ShaderProgram::SetUniform(int location, float x, float y) {
  if (location < 0 || !GetGlName()) return;
  glUseProgram(GetGlName());
  glUniform2f(location, x, y);
}

void ShaderProgram::SetUniform(int location, float x, float y, float z, float w) {
  if (location < 0 || !GetGlName()) return;
  glUseProgram(GetGlName());
  glUniform4f(location, x, y, z, w);
}

int ShaderProgram::GetMatrixLocation() const {
  return state_->matrixLocation;
}

unsigned ShaderProgram::GetGlName() const {
  return state_->linked && state_->program.IsAlive() ? state_->program.name : 0;
}

namespace {

// Passes colour and texture coordinates on as they are; DrawQuads has already applied the node's
// transform, so the matrix only leads from the window to the frame.
constexpr const char* kVertexShader = R"(
attribute vec4 a_position;
attribute vec4 a_color;
attribute vec2 a_texCoord;
uniform mat4 u_matrix;
varying lowp vec4 v_color;
varying mediump vec2 v_texCoord;
void main() {
  gl_Position = u_matrix * a_position;
  v_color = a_color;
  v_texCoord = a_texCoord;
}
)";

// Both factors are premultiplied, so their product is too. A vertex alpha of 0 gives alpha 0 with
// the colour kept, which the renderer needs for light.
constexpr const char* kFragmentShader = R"(
precision mediump float;
uniform sampler2D u_texture;
varying lowp vec4 v_color;
varying mediump vec2 v_texCoord;
void main() {
  gl_FragColor = v_color * texture2D(u_texture, v_texCoord);
}
)";

// The weights add up to 1, so grey keeps its lightness, and half the alpha is added on top. Opaque
// red gives 0.3 + 0.5 = 0.8 before the tint. Scaling the addition by alpha keeps transparent
// texels at 0, as premultiplied colours require.
constexpr const char* kGreyFragmentShader = R"(
precision mediump float;
uniform sampler2D u_texture;
varying lowp vec4 v_color;
varying mediump vec2 v_texCoord;
void main() {
  vec4 texel = texture2D(u_texture, v_texCoord);
  float light = dot(texel.rgb, vec3(0.3, 0.59, 0.11));
  gl_FragColor = v_color * vec4(vec3(light + 0.5 * texel.a), texel.a);
}
)";

// Fills an existing object anew instead of replacing it, so that pointers held elsewhere stay
// good.
void Build(Ref<ShaderProgram>& program, const char* fragmentShader) {
  if (!program) program = MakeRef<ShaderProgram>();
  program->InitWithSources(kVertexShader, fragmentShader);
  program->AddAttribute("a_position", ShaderProgram::kPositionAttribute);
  program->AddAttribute("a_color", ShaderProgram::kColorAttribute);
  program->AddAttribute("a_texCoord", ShaderProgram::kTexCoordAttribute);
  program->Link();
  program->UpdateUniforms();
}

}  // namespace

ShaderCache& ShaderCache::Get() {
  // Not destroyed at exit; RemoveAll is what lets go of the programs.
  static auto* cache = new ShaderCache;
  return *cache;
}

ShaderProgram* ShaderCache::GetDefault() {
  if (!default_) ReloadDefaults();
  return default_.get();
}

ShaderProgram* ShaderCache::GetGrey() {
  if (!grey_) Build(grey_, kGreyFragmentShader);
  return grey_.get();
}

ShaderProgram* ShaderCache::Find(const std::string& key) const {
  auto place = programs_.find(key);
  return place == programs_.end() ? nullptr : place->second.get();
}

void ShaderCache::Add(const std::string& key, ShaderProgram* program) {
  // Replaces what the key stood for before.
  programs_[key] = program;
}

void ShaderCache::ReloadDefaults() {
  Build(default_, kFragmentShader);
  // The grey program is rebuilt only if somebody has asked for it. Those added by key are left to
  // their owners.
  if (grey_) Build(grey_, kGreyFragmentShader);
}

void ShaderCache::RemoveAll() {
  programs_.clear();
  default_.Reset();
  grey_.Reset();
}

}  // namespace engine

#include "engine/drawing/shader.h"

#include <GLES3/gl3.h>

#include "engine/objects/per_root.h"
#include "engine/platform/log.h"
#include "engine/storage/files.h"

namespace engine {

namespace {

// What every program gets from the engine. `place0` to `place2` are the rows of the copy's matrix; a skinned mesh is
// placed by its bones alone.
constexpr const char* kCommonPart = R"(
precision highp float;
precision highp int;
layout(std140) uniform Globals { vec4 globalValues[64]; };
layout(std140) uniform View {
  mat4 viewProjection;
  vec4 eye;        // the camera's place
  vec4 eyeRight;
  vec4 eyeUp;
  vec4 eyeForward;
  vec4 pictureSize;  // and one over it
  vec4 time;       // seconds, without pauses: t, t / 20, sin t, cos t
};
)";
constexpr const char* kVertexPart = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 color;
layout(location = 3) in vec2 uv;
layout(location = 4) in vec2 uv2;
#define varying out
#ifdef SKINNED
layout(location = 5) in uvec4 joints;
layout(location = 6) in vec4 weights;
layout(std140) uniform Bones { vec4 bones[252]; };
vec4 Row(int i) {
  ivec4 j = ivec4(joints) * 3 + i;
  return bones[j.x] * weights.x + bones[j.y] * weights.y + bones[j.z] * weights.z + bones[j.w] * weights.w;
}
#else
layout(location = 7) in vec4 place0;
layout(location = 8) in vec4 place1;
layout(location = 9) in vec4 place2;
vec4 Row(int i) { return i == 0 ? place0 : i == 1 ? place1 : place2; }
#endif
vec3 ToWorld(vec3 p) { vec4 q = vec4(p, 1); return vec3(dot(Row(0), q), dot(Row(1), q), dot(Row(2), q)); }
vec3 DirectionToWorld(vec3 d) { return normalize(vec3(dot(Row(0).xyz, d), dot(Row(1).xyz, d), dot(Row(2).xyz, d))); }
)";
constexpr const char* kFragmentPart = R"(
#define varying in
out vec4 result;
)";

constexpr const char* kStandIn = R"(
#pragma cull none
#pragma vertex
void main() { gl_Position = viewProjection * vec4(ToWorld(position), 1); }
#pragma fragment
void main() { result = vec4(1, 0, 0.8, 1); }
)";

std::optional<std::string> ReadShaderFile(const std::string& name) {
  return ReadFile(AppFolders().content + "/shaders/" + name + ".glsl");
}

GLuint CompilePart(GLenum kind, const std::string& text, std::string& messages) {
  GLuint part = glCreateShader(kind);
  const char* source = text.c_str();
  glShaderSource(part, 1, &source, nullptr);
  glCompileShader(part);
  GLint good = 0;
  glGetShaderiv(part, GL_COMPILE_STATUS, &good);
  if (!good) {
    char log[2000] = "";
    glGetShaderInfoLog(part, sizeof(log), nullptr, log);
    messages += log;
  }
  return part;
}

}  // namespace

// Makes shaders of files, and the stand-in for those that can't be read.
class ShaderReader {
 public:
  static std::unique_ptr<Object> Read(const std::string& file, const std::string& path, const ClassInfo& type) {
    if (!ClassOf<Shader>().IsA(type)) return nullptr;
    auto shader = std::make_unique<Shader>();
    shader->source_ =
        ShaderSource::Parse(path.substr(path.rfind('/') + 1), ReadFile(file).value_or(""), ReadShaderFile);
    if (shader->source_.fault.empty()) return shader;
    LogError(path + ".glsl: " + shader->source_.fault);
    SetStandIn(*shader);
    return shader;
  }
  static void SetStandIn(Shader& shader) { shader.source_ = ShaderSource::Parse("stand-in", kStandIn, ReadShaderFile); }
};
static const bool readerAdded = [] {
  Resources::AddReader("glsl", &ShaderReader::Read);
  return true;
}();
CLASS(Shader);

static PerRoot<std::map<std::string, std::unique_ptr<Shader>, std::less<>>> standIns;  // by the name that is missing

Shader& Shader::Find(std::string_view name) {
  std::string path = "shaders/" + std::string(name);
  if (Resources::Exists(path)) {
    if (Shader* shader = Resources::Load<Shader>(path)) return *shader;
  }
  std::unique_ptr<Shader>& standIn = (*standIns)[std::string(name)];
  if (!standIn) {
    if (!name.empty()) LogError("There is no shader \"" + std::string(name) + "\".");
    standIn = std::make_unique<Shader>();
    standIn->SetName(std::string(name));
    ShaderReader::SetStandIn(*standIn);
  }
  return *standIn;
}

Shader& Shader::StandIn() { return Find(""); }

bool Shader::HasTexture(ShaderName name) const {
  for (auto& t : source_.textures)
    if (t.name == name) return true;
  return false;
}

bool Shader::HasKeyword(ShaderName name) const {
  return std::find(source_.keywords.begin(), source_.keywords.end(), int(name)) != source_.keywords.end();
}

Shader::Program& Shader::Variant(uint32_t mix, bool skinned) {
  if (levelVersion_ != ShaderGlobals::KeywordVersion()) {
    levelVersion_ = ShaderGlobals::KeywordVersion();
    level_ = source_.levels.empty() ? 0 : source_.levels.front();
    for (int level : source_.levels)
      if (level <= ShaderGlobals::MaximumLevel()) level_ = std::max(level_, level);
  }
  for (auto& p : programs_) {
    if (p->mix != mix || p->skinned != skinned || p->level != level_) continue;
    if (!p->handle && GlHandle::HasContext() && !p->tried) Compile(*p);
    return *p;
  }
  programs_.push_back(std::make_unique<Program>());
  Program& program = *programs_.back();
  program.mix = mix;
  program.skinned = skinned;
  program.level = level_;
  if (GlHandle::HasContext()) Compile(program);
  return program;
}

void Shader::Compile(Program& program) {
  program.tried = true;
  std::string head = "#version 300 es\n";
  size_t bit = 0;
  for (int keyword : source_.keywords) {
    if (program.mix >> bit++ & 1) head += "#define " + ShaderName(keyword).Text() + " 1\n";
  }
  for (auto& texture : source_.textures) {
    if (program.mix >> bit++ & 1) head += "#define HAS" + ShaderName(texture.name).Text() + " 1\n";
  }
  if (program.skinned) head += "#define SKINNED 1\n";
  head += "#define SHADER_LEVEL " + std::to_string(program.level) + "\n";
  std::string values =
      source_.valueCount ? "uniform vec4 materialValues[" + std::to_string(source_.valueCount) + "];\n" : "";
  std::string each;
  for (int i = 0; i < source_.eachCount; ++i) {
    each += "layout(location = " + std::to_string(shader_places::kEach0 + i) + ") in vec4 eachValue" +
            std::to_string(i) + ";\n";
  }

  std::string messages;
  GLuint vertex = CompilePart(
      GL_VERTEX_SHADER,
      head + "#define VERTEX 1\n" + kCommonPart + kVertexPart + values + each + source_.shared + source_.vertex,
      messages);
  GLuint fragment = CompilePart(
      GL_FRAGMENT_SHADER, head + kCommonPart + kFragmentPart + values + source_.shared + source_.fragment, messages);
  program.handle.Make(GlHandle::Kind::Program);
  GLuint id = program.handle.Id();
  glAttachShader(id, vertex);
  glAttachShader(id, fragment);
  glLinkProgram(id);
  glDeleteShader(vertex);
  glDeleteShader(fragment);
  GLint good = 0;
  glGetProgramiv(id, GL_LINK_STATUS, &good);
  if (!good) {
    if (messages.empty()) {
      char log[2000] = "";
      glGetProgramInfoLog(id, sizeof(log), nullptr, log);
      messages = log;
    }
    std::string files;
    for (size_t i = 0; i < source_.files.size(); ++i)
      files += " " + std::to_string(i) + " is " + source_.files[i] + ".glsl";
    LogError((Path().empty() ? source_.files.front() : Path()) + ".glsl doesn't compile:\n" + messages + "File" +
             files);
    program.handle.Reset();
    return;
  }
  program.values = glGetUniformLocation(id, "materialValues");
  const char* blocks[] = {"Globals", "View", "Bones"};
  for (GLuint i = 0; i < 3; ++i) {
    GLuint index = glGetUniformBlockIndex(id, blocks[i]);
    if (index != GL_INVALID_INDEX) glUniformBlockBinding(id, index, i);
  }
  glUseProgram(id);
  for (size_t i = 0; i < source_.textures.size(); ++i) {
    glUniform1i(glGetUniformLocation(id, ShaderName(source_.textures[i].name).Text().c_str()), int(i));
  }
}

CLASS(ShaderVariants);
void ShaderVariants::Variant::Describe(Fields& f) { f("Shader", Shader)("Keywords", Keywords); }
void ShaderVariants::Describe(Fields& f) {
  Asset::Describe(f);
  f("Variants", Variants);
}

void ShaderVariants::WarmUp() const {
  for (const Variant& v : Variants) {
    Shader& shader = engine::Shader::Find(v.Shader);
    uint32_t mix = 0;
    bool skinned = false;
    for (const std::string& word : v.Keywords) {
      const ShaderSource& source = shader.Source();
      size_t bit = 0;
      for (int keyword : source.keywords) mix |= uint32_t(ShaderName(keyword).Text() == word) << bit++;
      for (auto& texture : source.textures) mix |= uint32_t("HAS" + ShaderName(texture.name).Text() == word) << bit++;
      skinned |= word == "SKINNED";
    }
    shader.Variant(mix, skinned);
  }
}

}  // namespace engine

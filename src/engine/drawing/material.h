#pragma once
// A shader with its values and keywords. Assets are shared by all who draw with them; a renderer that wants its own
// colours for long takes a copy (Renderer::Materials), for a moment a ValueBlock.
#include <string>
#include <utility>
#include <vector>

#include "engine/content/resources.h"
#include "engine/drawing/shader.h"
#include "engine/drawing/shader_values.h"

namespace engine {

class Material : public Asset {
 public:
  Material() = default;
  explicit Material(Shader& shader) : shader_(&shader) {}
  void Describe(Fields&) override;
  void OnLoad() override;
  Material& Copy() const;  // with its present values; lives until it is destroyed
  void CopyFrom(const Material& other);

  Shader& GetShader() const;
  void SetShader(Shader& shader);  // values and keywords stay

  // A value that the shader doesn't know is kept and has no effect.
  bool Has(ShaderName name) const { return GetShader().HasValue(name) || GetShader().HasTexture(name); }
  void SetFloat(ShaderName name, float value) { values_.SetFloat(name, value); }
  void SetInt(ShaderName name, int value) { values_.SetInt(name, value); }
  void SetColor(ShaderName name, Color value) { values_.SetColor(name, value); }
  void SetVector(ShaderName name, Vec4 value) { values_.SetVector(name, value); }
  void SetTexture(ShaderName name, Ref<Texture> texture) { values_.SetTexture(name, texture); }
  void SetTiling(ShaderName texture, Vec2 scale, Vec2 offset);
  // The shader's default when it was never set.
  float Float(ShaderName name) const { return Vector(name).x; }
  int Int(ShaderName name) const { return int(Vector(name).x); }
  Color GetColor(ShaderName name) const {
    Vec4 v = Vector(name);
    return {v.x, v.y, v.z, v.w};
  }
  Vec4 Vector(ShaderName name) const;
  Texture* GetTexture(ShaderName name) const { return values_.GetTexture(name); }
  const ValueBlock& Values() const { return values_; }

  void SetKeyword(ShaderName name, bool on);
  bool Keyword(ShaderName name) const;

  int RenderQueue() const { return queue_ >= 0 ? queue_ : GetShader().Source().queue; }
  void SetRenderQueue(int queue) { queue_ = queue; }  // -1: the shader's

  // The graphics side: everything above in the shader's order, up to date.
  struct Packed {
    std::vector<Vec4> values;  // the shader's, with the defaults
    Vec4 each[ShaderSource::kMostEach];
    std::vector<Ref<Texture>> textures;  // by slot
    uint32_t mix = 0;                    // for Shader::Variant
    Blend blend = Blend::None;           // "_Blend" when it is set: 0 none, 1 alpha, 2 add, 3 multiply
    Cull cull = Cull::Back;              // "_Cull" when it is set: 0 none, 1 front, 2 back
    int depthTest = 4;                   // "_ZTest" when it is set: 2 less, 4 less or equal, 8 always …
  };
  const Packed& Pack();
  static uint32_t MixOf(const Shader& shader, const std::vector<int>& keywords,
                        const std::vector<Ref<Texture>>& textures);

 private:
  void CheckName(const std::string& name) const;
  Ref<Shader> shader_;
  ValueBlock values_;
  std::vector<int> keywords_;
  int queue_ = -1;

  std::string shaderName_ = "track";
  std::vector<std::pair<std::string, float>> floats_;
  std::vector<std::pair<std::string, Color>> colors_;
  std::vector<std::pair<std::string, Vec4>> vectors_;
  std::vector<std::pair<std::string, Ref<Texture>>> textures_;
  std::vector<std::string> keywordNames_;

  Packed packed_;
  uint32_t packedValues_ = 0, packedKeywords_ = 0;
  bool old_ = true;
};

}  // namespace engine

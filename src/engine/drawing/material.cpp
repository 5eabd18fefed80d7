/*
 * Holds a material's shader, values and keywords and packs them into the layout the shader
 * expects. OnLoad passes the described lists to the setters, and Pack later merges the values with
 * the shader's fallbacks. Changes to shader or keywords mark the result through old_, while
 * changed values show by their version.
 */
#include "engine/drawing/material.h"

#include "engine/drawing/texture.h"
#include "engine/platform/log.h"

namespace engine {

CLASS(Material);

void Material::Describe(Fields& f) {
  Asset::Describe(f);
  f("Shader", shaderName_)("Floats", floats_)("Colors", colors_)("Vectors", vectors_)("Textures", textures_);
  f("Keywords", keywordNames_)("Queue", queue_);
}

// Code sets many values that simple materials do without; but what an author writes should have an effect.
void Material::CheckName(const std::string& name) const {
  const Shader& shader = GetShader();
  if (Has(name) || shader.HasKeyword(name) || name == "_Cull" || name == "_ZTest" || name == "_Blend") return;
  LogError("The material " + Name() + " sets " + name + ", which the shader " + shader.Name() + " doesn't have.");
}

void Material::OnLoad() {
  for (auto& [name, value] : floats_) CheckName(name);
  for (auto& [name, value] : colors_) CheckName(name);
  for (auto& [name, value] : vectors_) CheckName(name);
  for (auto& [name, value] : textures_) CheckName(name);
  for (auto& name : keywordNames_) CheckName(name);
  for (auto& [name, value] : floats_) SetFloat(name, value);
  for (auto& [name, value] : colors_) SetColor(name, value);
  for (auto& [name, value] : vectors_) SetVector(name, value);
  for (auto& [name, value] : textures_) SetTexture(name, value);
  // SetKeyword ignores one that is already on, so a name listed twice is stored once.
  for (auto& name : keywordNames_) SetKeyword(name, true);
}

// Takes over the state in use, not the described lists or the shader's name; the shader is looked
// up first if the other hasn't done so.
void Material::CopyFrom(const Material& other) {
  SetName(other.Name() + " (Copy)");
  shader_ = &other.GetShader();
  values_ = other.values_;
  keywords_ = other.keywords_;
  queue_ = other.queue_;
  old_ = true;
}

Material& Material::Copy() const {
  Material& copy = NewAsset<Material>();
  copy.CopyFrom(*this);
  return copy;
}

// Looks the shader up by name on first use and keeps it, which is why a const method writes to
// shader_.
Shader& Material::GetShader() const {
  if (!shader_) const_cast<Ref<Shader>&>(shader_) = &Shader::Find(shaderName_);
  return *shader_;
}

// The values stay; Pack skips those whose names the new shader lacks.
void Material::SetShader(Shader& shader) {
  shader_ = &shader;
  old_ = true;
}

void Material::SetTiling(ShaderName texture, Vec2 scale, Vec2 offset) {
  for (auto& slot : GetShader().Source().textures) {
    if (slot.name == texture) SetVector(slot.tiling, Vec4(scale, offset));
  }
}

Vec4 Material::Vector(ShaderName name) const {
  if (values_.Has(name)) return values_.Vector(name);
  const ShaderSource::Value* value = GetShader().Source().Find(name);
  return value ? value->fallback : Vec4(0);
}

void Material::SetKeyword(ShaderName name, bool on) {
  if (Keyword(name) == on) return;
  if (on)
    keywords_.push_back(name);
  else
    std::erase(keywords_, int(name));
  old_ = true;
}

bool Material::Keyword(ShaderName name) const {
  return std::find(keywords_.begin(), keywords_.end(), int(name)) != keywords_.end();
}

// Gives each keyword of the shader one bit in its order, then each texture slot one. With two
// keywords, the second on, and one texture set, the mix is 2 + 4 = 6. Both together must fit into
// 32 bits.
uint32_t Material::MixOf(const Shader& shader, const std::vector<int>& keywords,
                         const std::vector<Ref<Texture>>& textures) {
  uint32_t mix = 0, bit = 1;
  for (int keyword : shader.Source().keywords) {
    bool on = std::find(keywords.begin(), keywords.end(), keyword) != keywords.end() || ShaderGlobals::Keyword(keyword);
    if (on) mix |= bit;
    bit <<= 1;
  }
  for (const Ref<Texture>& texture : textures) {
    if (texture) mix |= bit;
    bit <<= 1;
  }
  return mix;
}

const Material::Packed& Material::Pack() {
  // Global keywords enter the mix as well, so their version counts besides the material's own
  // changes.
  if (!old_ && packedValues_ == values_.Version() && packedKeywords_ == ShaderGlobals::KeywordVersion()) return packed_;
  const ShaderSource& source = GetShader().Source();
  packed_.values.resize(size_t(source.valueCount));
  // Fallbacks go in first, so whatever the material doesn't set has a defined value and nothing
  // stays from an earlier shader.
  for (const ShaderSource::Value& value : source.values) {
    Vec4* to = value.each ? packed_.each : packed_.values.data();
    std::fill_n(to + value.place, value.count, value.fallback);
  }
  for (const ValueBlock::Entry& entry : values_.Entries()) {
    const ShaderSource::Value* value = source.Find(entry.name);
    if (!value) continue;
    Vec4* to = value->each ? packed_.each : packed_.values.data();
    // The shorter count wins: 2 values for an array of 4 leave the last two at their fallback, and
    // surplus ones are cut off.
    std::copy_n(values_.At(entry), std::min(entry.count, value->count), to + value->place);
  }
  packed_.textures.resize(source.textures.size());
  for (size_t i = 0; i < source.textures.size(); ++i) packed_.textures[i] = values_.GetTexture(source.textures[i].name);
  // Needs the textures in slot order, so it comes after they are filled in.
  packed_.mix = MixOf(GetShader(), keywords_, packed_.textures);

  static const ShaderName cull = "_Cull", depthTest = "_ZTest", blend = "_Blend";
  packed_.blend = values_.Has(blend) ? Blend(std::clamp(int(values_.Float(blend)), 0, 3)) : source.blend;
  packed_.cull = values_.Has(cull) ? Cull(std::clamp(int(values_.Float(cull)), 0, 2)) : source.cull;
  packed_.depthTest = values_.Has(depthTest) ? int(values_.Float(depthTest)) : 4;
  packedValues_ = values_.Version();
  packedKeywords_ = ShaderGlobals::KeywordVersion();
  old_ = false;
  return packed_;
}

}  // namespace engine

#pragma once
// What materials, renderers and the whole picture hand to the shaders, by name.
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry/math.h"
#include "engine/objects/object.h"

namespace engine {

class Texture;

// The name of a shader value or keyword as a number. Look it up once and keep it: it never changes.
class ShaderName {
 public:
  constexpr ShaderName(int id) : id_(id) {}
  ShaderName(std::string_view name);
  ShaderName(const char* name) : ShaderName(std::string_view(name)) {}
  ShaderName(const std::string& name) : ShaderName(std::string_view(name)) {}
  constexpr operator int() const { return id_; }
  const std::string& Text() const;

 private:
  int id_;
};

// A set of values. On a renderer it takes the place of the material's own, for that renderer alone.
class ValueBlock {
 public:
  void SetFloat(ShaderName name, float value) { SetVector(name, Vec4(value, 0, 0, 0)); }
  void SetInt(ShaderName name, int value) { SetFloat(name, float(value)); }
  void SetColor(ShaderName name, Color c) { SetVector(name, Vec4(c.r, c.g, c.b, c.a)); }
  void SetVector(ShaderName name, Vec4 value) { SetVectors(name, {&value, 1}); }
  void SetVectors(ShaderName name, std::span<const Vec4> values);
  void SetTexture(ShaderName name, Ref<Texture> texture);
  void Clear();

  bool Empty() const { return entries_.empty() && textures_.empty(); }
  bool Has(ShaderName name) const { return Find(name) != nullptr; }
  // Zero when it isn't set.
  float Float(ShaderName name) const { return Vector(name).x; }
  Color GetColor(ShaderName name) const {
    Vec4 v = Vector(name);
    return {v.x, v.y, v.z, v.w};
  }
  Vec4 Vector(ShaderName name) const {
    const Vec4* v = Find(name);
    return v ? *v : Vec4(0);
  }
  Texture* GetTexture(ShaderName name) const;

  struct Entry {
    int name, first, count;
  };
  struct TextureEntry {
    int name;
    Ref<Texture> texture;
  };
  const std::vector<Entry>& Entries() const { return entries_; }
  const std::vector<TextureEntry>& Textures() const { return textures_; }
  const Vec4* At(const Entry& e) const { return &values_[size_t(e.first)]; }
  uint32_t Version() const { return version_; }  // changes with every change

 private:
  const Vec4* Find(ShaderName name) const;
  std::vector<Entry> entries_;
  std::vector<Vec4> values_;
  std::vector<TextureEntry> textures_;
  uint32_t version_ = 0;
};

// Values and keywords that every shader sees. Shaders name those that they read with "#pragma global".
struct ShaderGlobals {
  static void SetFloat(ShaderName name, float value) { SetVector(name, Vec4(value, 0, 0, 0)); }
  static void SetColor(ShaderName name, Color c) { SetVector(name, Vec4(c.r, c.g, c.b, c.a)); }
  static void SetVector(ShaderName name, Vec4 value);
  static Vec4 Vector(ShaderName name);
  static void SetKeyword(ShaderName name, bool on);
  static bool Keyword(ShaderName name);
  static uint32_t KeywordVersion();  // changes with every change of keywords or the level
  // Shaders with levels of detail take their highest that is no higher than this.
  static void SetMaximumLevel(int level);
  static int MaximumLevel();

  // The shaders' side: every global value has a place in one block.
  static constexpr int kMostValues = 64;
  static int PlaceOf(ShaderName name, Vec4 fallback);  // -1 and an error line when the block is full
  static std::span<const Vec4> Block();
  static uint32_t BlockVersion();
};

}  // namespace engine

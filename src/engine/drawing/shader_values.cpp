#include "engine/drawing/shader_values.h"

#include <deque>

#include "engine/drawing/texture.h"
#include "engine/objects/per_root.h"
#include "engine/platform/log.h"

namespace engine {

namespace {
// Never shrinks and outlives the root: numbers are kept in constants of the game.
struct ShaderNames {
  std::unordered_map<std::string_view, int> ids;
  std::deque<std::string> texts;
};
ShaderNames& AllShaderNames() {
  static ShaderNames* names = new ShaderNames();
  return *names;
}

struct Global {
  Vec4 value;
  int place = -1;  // in the block; none while no shader reads it
};
struct Globals {
  std::unordered_map<int, Global> values;
  std::vector<Vec4> block = std::vector<Vec4>(size_t(ShaderGlobals::kMostValues), Vec4(0));
  int placed = 0;
  std::vector<int> keywords;
  int maximumLevel = 1000;
  uint32_t blockVersion = 1, keywordVersion = 1;
};
PerRoot<Globals> shaderGlobals;
}  // namespace

ShaderName::ShaderName(std::string_view name) {
  ShaderNames& names = AllShaderNames();
  auto found = names.ids.find(name);
  if (found == names.ids.end()) {
    names.texts.emplace_back(name);
    found = names.ids.emplace(names.texts.back(), int(names.texts.size())).first;
  }
  id_ = found->second;
}

const std::string& ShaderName::Text() const {
  static const std::string none;
  ShaderNames& names = AllShaderNames();
  return id_ > 0 && size_t(id_) <= names.texts.size() ? names.texts[size_t(id_) - 1] : none;
}

const Vec4* ValueBlock::Find(ShaderName name) const {
  for (const Entry& e : entries_)
    if (e.name == name) return At(e);
  return nullptr;
}

void ValueBlock::SetVectors(ShaderName name, std::span<const Vec4> values) {
  for (Entry& e : entries_) {
    if (e.name != name || e.count < int(values.size())) continue;
    if (std::equal(values.begin(), values.end(), At(e))) return;
    std::copy(values.begin(), values.end(), &values_[size_t(e.first)]);
    ++version_;
    return;
  }
  std::erase_if(entries_, [&](const Entry& e) { return e.name == name; });  // a longer list takes a new place
  entries_.push_back({name, int(values_.size()), int(values.size())});
  values_.insert(values_.end(), values.begin(), values.end());
  ++version_;
}

void ValueBlock::SetTexture(ShaderName name, Ref<Texture> texture) {
  ++version_;
  for (TextureEntry& e : textures_) {
    if (e.name != name) continue;
    e.texture = texture;
    return;
  }
  textures_.push_back({name, texture});
}

Texture* ValueBlock::GetTexture(ShaderName name) const {
  for (const TextureEntry& e : textures_)
    if (e.name == name) return e.texture.Get();
  return nullptr;
}

void ValueBlock::Clear() {
  if (Empty()) return;
  entries_.clear();
  values_.clear();
  textures_.clear();
  ++version_;
}

void ShaderGlobals::SetVector(ShaderName name, Vec4 value) {
  Global& global = shaderGlobals->values[name];
  if (global.value == value) return;
  global.value = value;
  if (global.place < 0) return;
  shaderGlobals->block[size_t(global.place)] = value;
  ++shaderGlobals->blockVersion;
}

Vec4 ShaderGlobals::Vector(ShaderName name) {
  auto found = shaderGlobals->values.find(name);
  return found == shaderGlobals->values.end() ? Vec4(0) : found->second.value;
}

int ShaderGlobals::PlaceOf(ShaderName name, Vec4 fallback) {
  Globals& g = *shaderGlobals;
  Global& global = g.values.try_emplace(name, Global{fallback}).first->second;
  if (global.place >= 0) return global.place;
  if (g.placed == kMostValues) {
    LogError("Too many global shader values: there is no room for " + name.Text());
    return -1;
  }
  global.place = g.placed++;
  g.block[size_t(global.place)] = global.value;
  ++g.blockVersion;
  return global.place;
}

std::span<const Vec4> ShaderGlobals::Block() { return shaderGlobals->block; }
uint32_t ShaderGlobals::BlockVersion() { return shaderGlobals->blockVersion; }

void ShaderGlobals::SetKeyword(ShaderName name, bool on) {
  if (Keyword(name) == on) return;
  if (on)
    shaderGlobals->keywords.push_back(name);
  else
    std::erase(shaderGlobals->keywords, int(name));
  ++shaderGlobals->keywordVersion;
}

bool ShaderGlobals::Keyword(ShaderName name) {
  auto& keywords = shaderGlobals->keywords;
  return std::find(keywords.begin(), keywords.end(), int(name)) != keywords.end();
}

uint32_t ShaderGlobals::KeywordVersion() { return shaderGlobals->keywordVersion; }

void ShaderGlobals::SetMaximumLevel(int level) {
  if (shaderGlobals->maximumLevel == level) return;
  shaderGlobals->maximumLevel = level;
  ++shaderGlobals->keywordVersion;
}
int ShaderGlobals::MaximumLevel() { return shaderGlobals->maximumLevel; }

}  // namespace engine

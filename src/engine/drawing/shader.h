#pragma once
// A program for the graphics side, written in content/shaders (shader_source.h says how). Every mix of keywords is
// compiled when it is first drawn, or before, while what uses it is read ahead, or by a ShaderVariants list.
#include <string_view>
#include <vector>

#include "engine/content/resources.h"
#include "engine/drawing/gl_handle.h"
#include "engine/drawing/shader_source.h"

namespace engine {

class Shader : public Asset {
 public:
  // "track" is content/shaders/track.glsl. When it is missing or faulty: an error line, and a loud pink.
  static Shader& Find(std::string_view name);
  static Shader& StandIn();  // the pink

  const ShaderSource& Source() const { return source_; }
  bool HasValue(ShaderName name) const { return source_.Find(name) != nullptr; }
  bool HasTexture(ShaderName name) const;
  bool HasKeyword(ShaderName name) const;

  // One mix: a bit for each keyword of the source, in order, then one for each texture that is set.
  struct Program {
    uint32_t mix = 0;
    int level = 0;
    bool skinned = false;
    GlHandle handle;
    int values = -1;  // where the material's values go
    bool tried = false;
  };
  // The program stays where it is. It has no handle without a context.
  Program& Variant(uint32_t mix, bool skinned);

 private:
  friend class ShaderReader;
  void Compile(Program& program);
  ShaderSource source_;
  std::vector<std::unique_ptr<Program>> programs_;
  uint32_t levelVersion_ = 0;
  int level_ = 0;
};

// What a scene will draw, compiled ahead so that the first frames don't stutter.
class ShaderVariants : public Asset {
 public:
  struct Variant {
    std::string Shader;
    std::vector<std::string> Keywords;  // and "HAS_MainTex", "SKINNED"
    void Describe(Fields&);
  };
  std::vector<Variant> Variants;
  void Describe(Fields&) override;
  void WarmUp() const;
};

// Places in the graphics side's tables, the same for every program.
namespace shader_places {
enum Attribute { kPosition, kNormal, kColor, kUv, kUv2, kJoints, kWeights, kPlace0, kPlace1, kPlace2, kEach0 };
enum Block { kGlobals, kView, kBones };
inline constexpr int kMostBones = 84;
}  // namespace shader_places

}  // namespace engine

#pragma once
// Reads a shader's file. It is GLSL with a few lines of our own, which say what can be set from outside:
//
//   #include "common"                        content/shaders/common.glsl
//   #pragma value color _Color = 1 1 1 1     a material's value: float, int, color, vector or vector[10], with its
//   default #pragma each color _Tint = 1 1 1 1       may differ between the copies of one draw; only the vertex part
//   sees it #pragma texture _MainTex                 with HAS_MainTex when it is set, and its tiling and offset in
//   _MainTex_ST #pragma global vector _GlobalHazeColor = 1 1 1 1 #pragma keyword _HOLOGRAM_ON _GLOW_ON    #ifdef them
//   #pragma levels 100 200                   SHADER_LEVEL is the highest that the quality allows
//   #pragma queue 3000                       2000 opaque (at first), from 2500 on sorted by distance
//   #pragma blend alpha                      none, alpha, add, multiply
//   #pragma cull none                        back, front, none
//   #pragma depth test                       write (at first), test, none
//   #pragma once                             a pixel is drawn once a frame, as a flat shadow needs it
//   #pragma vertex, #pragma fragment         what follows belongs to that part alone
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/drawing/shader_values.h"

namespace engine {

enum class Blend : uint8_t { None, Alpha, Add, Multiply };
enum class Cull : uint8_t { None, Front, Back };
enum class DepthUse : uint8_t { Write, Test, None };

struct ShaderSource {
  struct Value {
    int name;
    int place, count;  // in the material's values, or among those of each copy
    bool each;
    Vec4 fallback;
  };
  struct TextureSlot {
    int name, tiling;
  };  // the name and that of its _ST value

  std::vector<Value> values;
  std::vector<TextureSlot> textures;
  std::vector<int> keywords;
  std::vector<int> levels;
  int valueCount = 0, eachCount = 0;  // of four numbers
  int queue = 2000;
  Blend blend = Blend::None;
  Cull cull = Cull::Back;
  DepthUse depth = DepthUse::Write;
  bool once = false;
  std::string shared, vertex, fragment;
  std::vector<std::string> files;  // by the numbers in the compiler's messages
  std::string fault;               // "" or what is wrong with it, and where

  static constexpr int kMostEach = 6;
  const Value* Find(int name) const;

  // `read` gives an included file's text, or nothing.
  using Reader = std::function<std::optional<std::string>(const std::string& name)>;
  static ShaderSource Parse(const std::string& name, const std::string& text, const Reader& read);
};

}  // namespace engine

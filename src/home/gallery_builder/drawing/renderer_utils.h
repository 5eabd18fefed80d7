#pragma once
#include <type_traits>

#include "engine/drawing/renderer.h"

namespace game {

struct RendererUtils {
  // Sets one value for this renderer alone, and keeps its others. `block` is scratch, so that no memory is taken.
  template <class T>
  static void SetMaterialValueBlock(engine::ValueBlock& block, engine::Renderer& renderer, engine::ShaderName name,
                                    const T& value) {
    block = renderer.Values();
    if constexpr (std::is_same_v<T, engine::Color>)
      block.SetColor(name, value);
    else if constexpr (std::is_same_v<T, engine::Vec3>)
      block.SetVector(name, engine::Vec4(value, 0));
    else if constexpr (std::is_arithmetic_v<T>)
      block.SetFloat(name, float(value));
    else
      block.SetTexture(name, value);
    renderer.SetValues(block);
  }
};

}  // namespace game

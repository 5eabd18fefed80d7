#pragma once
#include <span>

namespace engine {
class Camera;
class Renderer;
class RenderTexture;
class SceneObject;
}  // namespace engine

namespace game {

struct RenderTextureGenerator {
  static constexpr int RENDER_TEXTURE_LAYER = 30;

  // A picture of the object alone, which stands `zOffset` behind the camera's near plane for it and is put back
  // afterwards. The caller destroys the texture.
  static engine::RenderTexture& GenerateTextureForObject(engine::SceneObject& object,
                                                         std::span<engine::Renderer* const> renderers,
                                                         const engine::Camera& cameraTemplate, int width, int height,
                                                         float zOffset);
};

}  // namespace game

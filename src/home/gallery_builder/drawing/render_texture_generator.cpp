/*
 * Photographs one object by moving it briefly in front of a temporary camera that draws into a new
 * texture. The object's parent, order among siblings, local position and layer are noted first and
 * restored after the drawing.
 */
#include "home/gallery_builder/drawing/render_texture_generator.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/renderer.h"
#include "engine/drawing/texture.h"
#include "engine/objects/scene_object.h"

namespace game {

using namespace engine;

RenderTexture& RenderTextureGenerator::GenerateTextureForObject(SceneObject& object,
                                                                std::span<Renderer* const> renderers,
                                                                const Camera& cameraTemplate, int width, int height,
                                                                float zOffset) {
  constexpr int kSamples = 4;  // the most that every device has
  SceneObject* const parent = object.Parent();
  const Vec3 position = object.LocalPosition();
  const int layer = object.layer;
  const int siblingIndex = object.SiblingIndex();
  const auto setLayer = [&](int to) {
    object.layer = to;
    for (Renderer* renderer : renderers) renderer->Node().layer = to;
  };

  RenderTexture& texture = NewAsset<RenderTexture>();
  texture.SetUp(width, height, kSamples);
  Camera& camera = Instantiate(cameraTemplate);
  // The mask has just bit 30 set, so the camera draws that layer alone.
  camera.cullingMask = 1 << RENDER_TEXTURE_LAYER;
  camera.target = texture;
  camera.Node().SetPosition({0, 0, -72});

  setLayer(RENDER_TEXTURE_LAYER);
  object.SetParent(&camera.Node(), false);
  // Viewport point (0.5, 0.5) is the middle of the picture.
  object.SetPosition(camera.ViewportToWorld({0.5f, 0.5f, camera.nearClip + zOffset}));
  camera.Draw();

  // The renderers get the object's own layer back, so they must have shared it before.
  setLayer(layer);
  // The parent comes first, because sibling index and local position are relative to it. The
  // object must also have left the camera's node before that is destroyed.
  object.SetParent(parent, false);
  object.SetSiblingIndex(siblingIndex);
  object.SetLocalPosition(position);
  Destroy(&camera.Node());
  return texture;
}

}  // namespace game

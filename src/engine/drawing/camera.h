#pragma once
// Looks at the scene along its z axis and draws what it sees: into the frame, a part of it, or a texture. Cameras draw
// by their order. Camera space has x to the right, y up and z into the picture.
#include "engine/geometry/math.h"
#include "engine/objects/component.h"

namespace engine {

class Material;
class Mesh;
class RenderTexture;
class Renderer;
class Shader;
class ValueBlock;

ENUM(CameraClear, Color, Depth, Nothing);
ENUM(OpaqueSort, FrontToBack, NoDistanceSort, Default);  // Default is front to back

class Camera : public Component {
 public:
  void Describe(Fields&) override;
  void OnEnable() override;
  void OnDisable() override;

  int order = 0;
  float fieldOfView = 60;      // degrees from the lower to the upper edge
  float orthographicSize = 0;  // above 0 there is no perspective: half the height in view
  float nearClip = 0.3f, farClip = 1000;
  int cullingMask = -1;  // a bit for each layer
  CameraClear clear = CameraClear::Color;
  Color background = kBlack;
  Rect viewport{0, 0, 1, 1};  // of the picture; may stand over its edge
  Ref<RenderTexture> target;  // the frame without one
  OpaqueSort opaqueSort = OpaqueSort::Default;
  void CopySettings(const Camera& other);  // everything but the place and the target

  Mat4 WorldToCamera() const;
  Mat4 Projection() const;
  // What is outside of it isn't drawn. It follows the two above until another is set.
  Mat4 CullingMatrix() const { return ownCulling_ ? culling_ : Projection() * WorldToCamera(); }
  void SetCullingMatrix(const Mat4& matrix);
  void ResetCullingMatrix() { ownCulling_ = false; }
  // Draws everything with this shader; null for the materials' own.
  void SetReplacement(Shader* shader);

  // Pixels count from the lower left of the picture, viewport points from 0 to 1; z is the distance from the camera.
  Vec2 PixelSize() const;
  float Aspect() const { return PixelSize().x / PixelSize().y; }
  Vec3 WorldToViewport(Vec3 point) const;
  Vec3 ViewportToWorld(Vec3 point) const;
  Vec3 WorldToScreen(Vec3 point) const;
  Vec3 ScreenToWorld(Vec3 point) const;

  void Draw();                                         // now, also when it is switched off
  void DrawOver(Renderer& renderer, bool clearDepth);  // that alone, on the picture so far: for canvases

  static Camera* Main();                     // the first that draws with the tag "MainCamera"
  static const std::vector<Camera*>& All();  // those that draw, by order
  static Event<Camera&>& AfterDrawing();     // before the next camera draws: for canvases that belong to one

 private:
  friend class PostEffect;
  bool RecordsOnly() const;
  Vec2 PictureSize() const;
  void BindPicture();
  void Clear();
  void SetView();
  Mat4 culling_{1};
  bool ownCulling_ = false;
  Ref<Material> replacement_;
};

// Draws a mesh without an object, in this frame only: for all cameras that see its layer, or for one.
void DrawMesh(Mesh& mesh, const Mat4& place, Material& material, int layer = 0, Camera* only = nullptr, int subMesh = 0,
              const ValueBlock* values = nullptr);

// The whole picture of this frame: effects move on, cameras draw. The host adds it as the world's Draw step.
void DrawScene();

}  // namespace engine

#pragma once
// What an interface is drawn on. A canvas without another one above fills the picture, or the view of its camera; its
// units are the reference pixels of its CanvasScaler. One within another only counts when it overrides the sorting:
// then its content is drawn and touched by an order of its own.
//
// Particles and other renderers below a canvas are drawn among its graphics, when it has a camera. Their materials need
// the keywords _CURVED_NONE and _IGNOREFOG_ON: a canvas may lie far away.
#include <memory>

#include "engine/objects/component.h"

namespace engine {

class Camera;
class CanvasContent;
class Graphic;
class UiRect;

class Canvas : public Component {
 public:
  Canvas();
  ~Canvas() override;
  void Describe(Fields&) override;
  void StartUp() override { Fit(); }
  void OnEnable() override;
  void OnDisable() override;
  void OnParentChange() override;

  int SortingOrder() const { return sortingOrder_; }  // higher ones lie above
  void SetSortingOrder(int order) { sortingOrder_ = order; }
  bool OverrideSorting() const { return overrideSorting_; }
  void SetOverrideSorting(bool override);
  // The canvas lies across the camera's view, so far away; without a camera over everything that cameras draw. A camera
  // that is switched off doesn't draw its canvases.
  Camera* GetCamera() const;
  void SetCamera(Ref<Camera> camera);
  float PlaneDistance() const { return planeDistance_; }
  void SetPlaneDistance(float distance);

  bool IsRoot() const;
  const Canvas& Root() const;  // the one whose camera and scale count
  float PixelsPerUnit() const { return Root().pixelsPerUnit_; }
  size_t GraphicCount() const;  // shown ones

  static Canvas* Of(const SceneObject& node);  // the nearest above, or null
  // Layouts, sizes and places are up to date when this returns. Happens before every drawing by itself.
  static void UpdateAll();
  // The graphic that a touch there is on, or null. `screen` is in pixels of the picture.
  static Graphic* GraphicAt(Vec2 screen);
  static void ContentChanged(const SceneObject& node);  // graphics there came, went or changed their order

 private:
  friend class CanvasSystem;
  friend class CanvasScaler;
  void Fit();
  bool DrawsItself() const;
  bool Shows() const;
  Mat4 Projection() const;  // from its own space to the picture, -1 to 1
  int sortingOrder_ = 0;
  bool overrideSorting_ = false;
  Ref<Camera> camera_;
  float planeDistance_ = 100;
  float pixelsPerUnit_ = 1;
  std::unique_ptr<CanvasContent> content_;
};

// How many pixels a unit has: the reference size fits the picture's width (match 0), its height (1), or something
// between.
class CanvasScaler : public Component {
 public:
  void Describe(Fields&) override;
  Vec2 ReferenceResolution() const { return referenceResolution_; }
  void SetReferenceResolution(Vec2 size) { referenceResolution_ = size; }
  float Match() const { return match_; }
  void SetMatch(float match);  // 0 keeps the reference's width, 1 its height
  float PixelsPerUnit(Vec2 picture) const;

 private:
  Vec2 referenceResolution_{1080, 1920};
  float match_ = 0;
};

// Opacity and touch of a whole tree.
class CanvasGroup : public Component {
 public:
  void Describe(Fields&) override;
  float Alpha() const { return alpha_; }
  void SetAlpha(float alpha) { alpha_ = alpha; }
  bool Interactable() const { return interactable_; }  // controls within are switched off otherwise
  void SetInteractable(bool interactable);
  // Otherwise they go through it.
  bool BlocksTouches() const { return blocksTouches_ && (alpha_ > 0 || interactable_); }
  void SetBlocksTouches(bool blocks) { blocksTouches_ = blocks; }
  void OnEnable() override;
  void OnDisable() override;

  static bool AllowsUse(const SceneObject& node);  // every group above does

 private:
  float alpha_ = 1;
  bool interactable_ = true, blocksTouches_ = true;
};

// Components that let some touches on what is below them through to what lies behind.
struct ITouchFilter {
  virtual ~ITouchFilter() = default;
  virtual bool TakesTouch(Vec2 screen, const Camera* camera) const = 0;
};

// Where a point of the picture lies in the plane of a node, in the node's own space. Nothing when the node is seen
// edge-on. The camera is that of the node's canvas; null when it has none.
std::optional<Vec2> ScreenToLocal(const SceneObject& node, Vec2 screen, const Camera* camera);
Vec2 WorldToScreen(Vec3 point, const Camera* camera);
bool ContainsScreenPoint(const UiRect& rect, Vec2 screen, const Camera* camera);

}  // namespace engine

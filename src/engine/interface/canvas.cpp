#include "engine/interface/canvas.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/texture.h"
#include "engine/interface/canvas_content.h"
#include "engine/interface/layout.h"
#include "engine/interface/selectable.h"
#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/world.h"

namespace engine {

CLASS(Canvas);
CLASS(CanvasScaler);
CLASS(CanvasGroup);

namespace {

// Whether a comes before b in the tree of the scene.
bool ComesBefore(const SceneObject* a, const SceneObject* b) {
  auto depth = [](const SceneObject* o) {
    int count = 0;
    while ((o = o->Parent())) ++count;
    return count;
  };
  int depthA = depth(a), depthB = depth(b), deeper = depthA - depthB;
  for (; depthA > depthB; --depthA) a = a->Parent();
  for (; depthB > depthA; --depthB) b = b->Parent();
  if (a == b) return deeper < 0;  // a parent before what is below it
  while (a->Parent() != b->Parent()) {
    a = a->Parent();
    b = b->Parent();
  }
  return a->SiblingIndex() < b->SiblingIndex();
}

}  // namespace

class CanvasSystem {
 public:
  CanvasSystem() {
    World& world = World::Instance();
    world.AddStep(World::Step::BeforeCanvases, [this] {
      if (Screen::Instance().RecordsFrames()) Update();
    });
    world.AddStep(World::Step::Draw, [this] {
      if (Screen::Instance().RecordsFrames()) Draw(nullptr);
    });
    Camera::AfterDrawing().Add(Delegate<void(Camera&)>(&CanvasSystem::DrawFor));
  }
  void Add(Canvas& canvas) { canvases_.push_back(&canvas); }
  void Remove(Canvas& canvas) { std::erase(canvases_, &canvas); }

  void Update() {
    for (Canvas* canvas : canvases_) canvas->Fit();
    Layout::RebuildAll();
    for (Canvas* canvas : canvases_)
      if (canvas->DrawsItself()) canvas->content_->FindContent(*canvas);
  }

  // Those of one camera, the lowest first.
  const std::vector<Canvas*>& InOrder(const Camera* camera) {
    shown_.clear();
    for (Canvas* canvas : canvases_)
      if (canvas->GetCamera() == camera && canvas->DrawsItself() && canvas->Shows()) shown_.push_back(canvas);
    std::sort(shown_.begin(), shown_.end(), [](Canvas* a, Canvas* b) {
      return a->SortingOrder() != b->SortingOrder() ? a->SortingOrder() < b->SortingOrder()
                                                    : ComesBefore(&a->Node(), &b->Node());
    });
    return shown_;
  }

  void Draw(Camera* camera) {
    RenderTexture* target = camera ? camera->target.Get() : nullptr;
    Vec2 picture = target ? Vec2(float(target->Width()), float(target->Height())) : Vec2(Screen::Instance().Size());
    const std::vector<Canvas*>& canvases = InOrder(camera);
    for (size_t i = 0; i < canvases.size(); ++i)
      canvases[i]->content_->Draw(*canvases[i], canvases[i]->Projection(), target, picture);
  }
  static void DrawFor(Camera& camera);

  Graphic* GraphicAt(Vec2 screen) {
    if (Graphic* found = GraphicAt(screen, nullptr)) return found;
    const std::vector<Camera*>& cameras = Camera::All();
    for (size_t i = cameras.size(); i-- > 0;) {
      if (cameras[i]->target) continue;  // nobody touches a texture
      if (Graphic* found = GraphicAt(screen, cameras[i])) return found;
    }
    return nullptr;
  }

 private:
  Graphic* GraphicAt(Vec2 screen, const Camera* camera) {
    const std::vector<Canvas*>& canvases = InOrder(camera);
    for (size_t i = canvases.size(); i-- > 0;) {
      if (Graphic* found = canvases[i]->content_->GraphicAt(*canvases[i], screen)) return found;
    }
    return nullptr;
  }
  std::vector<Canvas*> canvases_, shown_;
};
static PerRoot<CanvasSystem> canvasSystem;

void CanvasSystem::DrawFor(Camera& camera) { canvasSystem->Draw(&camera); }

// --- Canvas ---

Canvas::Canvas() : content_(std::make_unique<CanvasContent>()) {}
Canvas::~Canvas() = default;

void Canvas::Describe(Fields& f) {
  Component::Describe(f);
  f("SortingOrder", sortingOrder_)("OverrideSorting", overrideSorting_)("Camera", camera_)("PlaneDistance",
                                                                                           planeDistance_);
}

void Canvas::OnEnable() {
  canvasSystem->Add(*this);
  content_->MarkOld();
  if (SceneObject* up = Node().Parent()) ContentChanged(*up);
  Fit();
}
void Canvas::OnDisable() {
  canvasSystem->Remove(*this);
  if (SceneObject* up = Node().Parent()) ContentChanged(*up);
}
void Canvas::OnParentChange() {
  content_->MarkOld();
  Fit();
}

bool Canvas::IsRoot() const { return !Node().Parent() || !Of(*Node().Parent()); }
const Canvas& Canvas::Root() const {
  const Canvas* root = this;
  while (SceneObject* up = root->Node().Parent()) {
    Canvas* above = Of(*up);
    if (!above) break;
    root = above;
  }
  return *root;
}
bool Canvas::DrawsItself() const { return overrideSorting_ || IsRoot(); }
bool Canvas::Shows() const {  // a canvas that is switched off hides those within
  for (const Canvas* canvas = this; canvas;) {
    if (!canvas->Running()) return false;
    SceneObject* up = canvas->Node().Parent();
    canvas = up ? Of(*up) : nullptr;
  }
  return true;
}

Canvas* Canvas::Of(const SceneObject& node) { return node.GetAbove<Canvas>(); }

void Canvas::ContentChanged(const SceneObject& node) {
  for (const SceneObject* o = &node; o; o = o->Parent()) {
    auto* canvas = o->Get<Canvas>();
    if (!canvas) continue;
    canvas->content_->MarkOld();
    if (canvas->DrawsItself()) return;
  }
}

void Canvas::SetOverrideSorting(bool override) {
  if (std::exchange(overrideSorting_, override) == override) return;
  content_->MarkOld();
  if (SceneObject* up = Node().Parent()) ContentChanged(*up);
}

Camera* Canvas::GetCamera() const { return Root().camera_.Get(); }
void Canvas::SetCamera(Ref<Camera> camera) {
  camera_ = camera;
  Fit();
}
void Canvas::SetPlaneDistance(float distance) {
  planeDistance_ = distance;
  Fit();
}

size_t Canvas::GraphicCount() const { return Running() ? content_->GraphicCount(const_cast<Canvas&>(*this)) : 0; }

// Its units are pixels of the reference size; its node stands in the middle of what it fills.
void Canvas::Fit() {
  if (!IsRoot()) return;
  Camera* camera = camera_.Get();
  Vec2 picture = camera ? camera->PixelSize() : Vec2(Screen::Instance().Size());
  auto* scaler = Get<CanvasScaler>();
  pixelsPerUnit_ = scaler ? scaler->PixelsPerUnit(picture) : 1;
  SceneObject& node = Node();
  UiRect& area = node.GetOrAdd<UiRect>();
  float scale = pixelsPerUnit_;
  Vec3 middle(picture / 2.0f, 0);
  Quat rotation = kNoRotation;
  if (camera) {
    float half = camera->orthographicSize > 0 ? camera->orthographicSize
                                              : planeDistance_ * std::tan(camera->fieldOfView * kDegreesToRadians / 2);
    scale *= 2 * half / picture.y;
    middle = camera->Node().Position() + camera->Node().Forward() * planeDistance_;
    rotation = camera->Node().Rotation();
  }
  if (node.Position() != middle) node.SetPosition(middle);
  if (node.Rotation() != rotation) node.SetRotation(rotation);
  node.SetLocalScale(Vec3(scale));
  area.SetPivot(Vec2(0.5f));
  area.SetAnchors(Vec2(0.5f), Vec2(0.5f));
  area.SetSizeDelta(picture / pixelsPerUnit_);
}

Mat4 Canvas::Projection() const {
  Camera* camera = GetCamera();
  if (!camera) return BatchDrawer::PixelProjection(Vec2(Screen::Instance().Size())) * Node().LocalToWorld();
  const Rect& view = camera->viewport;
  Vec2 middle = view.Center() * 2.0f - 1.0f;
  Mat4 toPart =
      glm::translate(Mat4(1), Vec3(middle, 0)) * glm::scale(Mat4(1), Vec3(view.width, view.height, 0));  // no depth
  return toPart * camera->Projection() * camera->WorldToCamera() * Node().LocalToWorld();
}

void Canvas::UpdateAll() { canvasSystem->Update(); }
Graphic* Canvas::GraphicAt(Vec2 screen) { return canvasSystem->GraphicAt(screen); }

// --- CanvasScaler ---

void CanvasScaler::Describe(Fields& f) {
  Component::Describe(f);
  f("ReferenceResolution", referenceResolution_)("Match", match_);
}

// At once: it may be set because the window has another shape, in the middle of a frame.
void CanvasScaler::SetMatch(float match) {
  if (std::exchange(match_, match) == match) return;
  if (auto* canvas = Get<Canvas>()) canvas->Fit();
}

float CanvasScaler::PixelsPerUnit(Vec2 picture) const {
  Vec2 scale = glm::log2(picture / referenceResolution_);  // half and double are equally far from one
  return std::exp2(glm::mix(scale.x, scale.y, match_));
}

// --- CanvasGroup ---

void CanvasGroup::Describe(Fields& f) {
  Component::Describe(f);
  f("Alpha", alpha_)("Interactable", interactable_)("BlocksTouches", blocksTouches_);
}

void CanvasGroup::OnEnable() {
  Canvas::ContentChanged(Node());
  Selectable::RefreshBelow(Node());
}
void CanvasGroup::OnDisable() { OnEnable(); }

void CanvasGroup::SetInteractable(bool interactable) {
  if (std::exchange(interactable_, interactable) != interactable) Selectable::RefreshBelow(Node());
}

bool CanvasGroup::AllowsUse(const SceneObject& node) {
  for (const SceneObject* o = &node; o; o = o->Parent()) {
    auto* group = o->Get<CanvasGroup>();
    if (group && group->Running() && !group->interactable_) return false;
  }
  return true;
}

// --- places in the picture ---

std::optional<Vec2> ScreenToLocal(const SceneObject& node, Vec2 screen, const Camera* camera) {
  Vec3 from(screen, -1), to(screen, 1);
  if (camera) {
    from = camera->ScreenToWorld(Vec3(screen, camera->nearClip));
    to = camera->ScreenToWorld(Vec3(screen, camera->nearClip + 1));
  }
  const Mat4& world = node.LocalToWorld();
  constexpr float kEdgeOn = 1e-4f;
  Vec3 normal = glm::cross(Vec3(world[0]), Vec3(world[1]));
  float size = glm::length(normal), slope = size > 0 ? glm::dot(normal, to - from) / size / glm::length(to - from) : 0;
  if (std::abs(slope) < kEdgeOn) return std::nullopt;
  Vec3 point = from + (to - from) * (glm::dot(normal, Vec3(world[3]) - from) / glm::dot(normal, to - from));
  // The node's x and y axes span the plane; they needn't be square to each other when its parents are stretched.
  Vec3 x(world[0]), y(world[1]), d = point - Vec3(world[3]);
  float xx = glm::dot(x, x), xy = glm::dot(x, y), yy = glm::dot(y, y), dx = glm::dot(d, x), dy = glm::dot(d, y);
  float whole = xx * yy - xy * xy;
  return Vec2((dx * yy - dy * xy) / whole, (dy * xx - dx * xy) / whole);
}

Vec2 WorldToScreen(Vec3 point, const Camera* camera) { return Vec2(camera ? camera->WorldToScreen(point) : point); }

bool ContainsScreenPoint(const UiRect& rect, Vec2 screen, const Camera* camera) {
  std::optional<Vec2> point = ScreenToLocal(rect.Node(), screen, camera);
  return point && rect.LocalRect().Contains(*point);
}

}  // namespace engine

#include "engine/drawing/camera.h"

#include <GLES3/gl3.h>

#include "engine/drawing/batch.h"
#include "engine/drawing/draw_queue.h"
#include "engine/drawing/light.h"
#include "engine/drawing/mesh.h"
#include "engine/drawing/post_effect.h"
#include "engine/drawing/renderer.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/texture.h"
#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"

namespace engine {

CLASS(Camera);

namespace {

struct LooseMesh {
  Ref<Mesh> mesh;
  Ref<Material> material;
  Ref<Camera> only;
  Mat4 place;
  int layer, subMesh;
  ValueBlock values;
};

struct DrawnScene {
  std::vector<Camera*> cameras;
  std::vector<LooseMesh> loose;  // longer than this frame needs: they keep their memory
  size_t looseCount = 0;
  Event<Camera&> afterDrawing;
  DrawQueue queue;
  RenderTexture effectSource;
};
PerRoot<DrawnScene> drawnScene;

// What a camera sees: six planes, pointing inwards.
class Frustum {
 public:
  explicit Frustum(const Mat4& m) {
    auto row = [&](int i) { return Vec4(m[0][i], m[1][i], m[2][i], m[3][i]); };
    for (int i = 0; i < 3; ++i) {
      planes_[i * 2] = row(3) + row(i);
      planes_[i * 2 + 1] = row(3) - row(i);
    }
  }
  bool Touches(const Bounds& b) const {
    for (const Vec4& plane : planes_) {
      Vec3 normal(plane);
      if (glm::dot(normal, b.center) + plane.w + glm::dot(glm::abs(normal), b.extents) < 0) return false;
    }
    return true;
  }

 private:
  Vec4 planes_[6];
};

// The shaders bend the world with the distance (content/shaders/world.glsl): what comes into view by it is drawn.
class Bend {
 public:
  Bend() {
    static const ShaderName distance = "_OneOverWorldCurvatureDistance", factor = "_WorldCurvatureFactor",
                            hero = "_CharacterPositionZ";
    over_ = ShaderGlobals::Vector(distance).x;
    factor_ = ShaderGlobals::Vector(factor);
    begin_ = ShaderGlobals::Vector(hero).x + factor_.z;
  }
  Bounds Widen(Bounds b) const {
    float ahead = (b.center.z + b.extents.z - begin_) * over_;
    if (ahead <= 0) return b;
    Bounds bent = b;
    bent.center += Vec3(factor_.x, factor_.y, 0) * ahead * ahead;
    b.Include(bent);
    return b;
  }

 private:
  float over_, begin_;
  Vec4 factor_;
};

}  // namespace

void Camera::Describe(Fields& f) {
  Component::Describe(f);
  f("Order", order)("FieldOfView", fieldOfView)("OrthographicSize", orthographicSize);
  f("NearClip", nearClip)("FarClip", farClip);
  f("CullingMask", cullingMask)("Clear", clear)("Background", background)("Viewport", viewport)("Target", target);
  f("OpaqueSort", opaqueSort);
}

void Camera::OnEnable() { drawnScene->cameras.push_back(this); }
void Camera::OnDisable() { std::erase(drawnScene->cameras, this); }

void Camera::CopySettings(const Camera& other) {
  order = other.order;
  fieldOfView = other.fieldOfView;
  orthographicSize = other.orthographicSize;
  nearClip = other.nearClip;
  farClip = other.farClip;
  cullingMask = other.cullingMask;
  clear = other.clear;
  background = other.background;
  viewport = other.viewport;
  opaqueSort = other.opaqueSort;
}

const std::vector<Camera*>& Camera::All() {
  auto& cameras = drawnScene->cameras;
  std::sort(cameras.begin(), cameras.end(),
            [](Camera* a, Camera* b) { return a->order != b->order ? a->order < b->order : a->Id() < b->Id(); });
  return cameras;
}

Camera* Camera::Main() {
  for (Camera* camera : All())
    if (camera->Node().tag == "MainCamera") return camera;
  return nullptr;
}

Event<Camera&>& Camera::AfterDrawing() { return drawnScene->afterDrawing; }

// --- where things are in the picture ---

Mat4 Camera::WorldToCamera() const {
  return glm::inverse(Transformation(Node().Position(), Node().Rotation(), Vec3(1)));
}

Mat4 Camera::Projection() const {
  float aspect = Aspect();
  if (orthographicSize > 0) {
    float height = orthographicSize, width = height * aspect;
    return glm::ortho(-width, width, -height, height, nearClip, farClip);
  }
  return glm::perspective(std::clamp(fieldOfView, 0.1f, 179.0f) * kDegreesToRadians, aspect, nearClip, farClip);
}

void Camera::SetCullingMatrix(const Mat4& matrix) {
  culling_ = matrix;
  ownCulling_ = true;
}

void Camera::SetReplacement(Shader* shader) {
  if (replacement_) Destroy(replacement_);
  replacement_ = nullptr;
  if (!shader) return;
  Material& material = NewAsset<Material>();
  material.SetShader(*shader);
  replacement_ = &material;
}

Vec2 Camera::PictureSize() const {
  return target ? Vec2(float(target->Width()), float(target->Height())) : Vec2(Screen::Instance().Size());
}

Vec2 Camera::PixelSize() const { return glm::max(PictureSize() * Vec2(viewport.width, viewport.height), Vec2(1)); }

Vec3 Camera::WorldToViewport(Vec3 point) const {
  Vec3 local = TransformPoint(WorldToCamera(), point);
  Vec4 clip = Projection() * Vec4(local, 1);
  return Vec3(Vec2(clip) / (clip.w == 0 ? 1 : clip.w) * 0.5f + 0.5f, local.z);
}

Vec3 Camera::ViewportToWorld(Vec3 point) const {
  Mat4 projection = Projection();
  Vec2 edge = (Vec2(point) * 2.0f - 1.0f) / Vec2(projection[0][0], projection[1][1]);
  Vec3 local(orthographicSize > 0 ? edge : edge * point.z, point.z);
  return Node().Position() + Node().Rotation() * local;
}

Vec3 Camera::WorldToScreen(Vec3 point) const {
  Vec3 p = WorldToViewport(point);
  return Vec3((Vec2(viewport.x, viewport.y) + Vec2(p) * Vec2(viewport.width, viewport.height)) * PictureSize(), p.z);
}

Vec3 Camera::ScreenToWorld(Vec3 point) const {
  Vec2 p = (Vec2(point) / PictureSize() - Vec2(viewport.x, viewport.y)) / Vec2(viewport.width, viewport.height);
  return ViewportToWorld(Vec3(p, point.z));
}

// --- drawing ---

bool Camera::RecordsOnly() const { return !GlHandle::HasContext() || (!target && !Screen::Instance().ShowsFrames()); }

void Camera::BindPicture() {
  RenderTarget& to = target ? target->Target() : Screen::Instance().Frame();
  to.BindScene();
  Vec2 corner = glm::round(Vec2(viewport.x, viewport.y) * Vec2(to.Size())), size = glm::round(PixelSize());
  glViewport(int(corner.x), int(corner.y), int(size.x), int(size.y));
  glScissor(int(corner.x), int(corner.y), int(size.x), int(size.y));
}

void Camera::Clear() {
  if (RecordsOnly()) return;
  if (target && clear == CameraClear::Color) target->Target().StartPicture();
  BindPicture();
  if (clear == CameraClear::Nothing) return;
  // A shaking view clears everything, a window in the picture only itself.
  if (viewport.width < 1 || viewport.height < 1) {
    glEnable(GL_SCISSOR_TEST);
  } else {
    glDisable(GL_SCISSOR_TEST);
  }
  glColorMask(true, true, true, true);
  glDepthMask(true);
  glClearColor(background.r, background.g, background.b, background.a);
  glClear((clear == CameraClear::Color ? GL_COLOR_BUFFER_BIT : 0u) | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void Camera::SetView() {
  ViewValues view;
  view.viewProjection = Projection() * WorldToCamera();
  const SceneObject& node = Node();
  view.eye = Vec4(node.Position(), 1);
  view.right = Vec4(node.Right(), nearClip);
  view.up = Vec4(node.Up(), 0);
  view.forward = Vec4(node.Forward(), farClip);
  view.pictureSize = Vec4(PixelSize(), 1.0f / PixelSize());
  auto seconds = float(std::fmod(Time::Seconds(), 3600));  // floats lose the small steps of long sessions
  view.time = Vec4(seconds, seconds / 20, std::sin(seconds), std::cos(seconds));
  Pipeline::Instance().SetView(view);
}

void Camera::Draw() {
  Clear();
  SetView();
  DrawQueue& queue = drawnScene->queue;
  FrameRecord& record = FrameRecord::Last();
  // A pixel's height in the world: the same everywhere without perspective, else at the distance 1.
  const float pixel = 2 / (Projection()[1][1] * PixelSize().y);
  const float error = RecordsOnly() ? 0 : Screen::Instance().Cost().outlineError * pixel;
  queue.Clear(orthographicSize > 0 ? DrawQueue::Tolerance{error, 0} : DrawQueue::Tolerance{0, error});
  Frustum frustum(CullingMatrix());
  Bend bend;
  Vec3 eye = Node().Position(), forward = Node().Forward();
  for (Renderer* renderer : ActiveRenderers()) {
    if (renderer->onCanvas || !(uint32_t(cullingMask) >> (renderer->Node().layer & 31) & 1)) continue;
    Bounds bounds = renderer->WorldBounds();
    if (!frustum.Touches(bend.Widen(bounds))) {
      ++record.culled;
      continue;
    }
    ++record.seen;
    renderer->Collect(queue, *this, glm::dot(bounds.center - eye, forward));
  }
  for (size_t i = 0; i < drawnScene->looseCount; ++i) {
    LooseMesh& loose = drawnScene->loose[i];
    if (!loose.mesh || !loose.material || (loose.only.Any().WasSet() && !(loose.only == this))) continue;
    if (!(uint32_t(cullingMask) >> (loose.layer & 31) & 1)) continue;
    DrawQueue::Item item;
    item.mesh = loose.mesh.Get();
    item.material = loose.material.Get();
    item.subMesh = loose.subMesh;
    item.place = &loose.place;
    item.values = &loose.values;
    item.distance = glm::dot(TransformPoint(loose.place, loose.mesh->GetBounds().center) - eye, forward);
    queue.Add(item);
  }
  if (replacement_) queue.ReplaceMaterials(*replacement_);
  queue.Draw(this, opaqueSort != OpaqueSort::NoDistanceSort, RecordsOnly());

  for (Component* component : Node().Components()) {
    if (!component->Running() || !component->Class().IsA(ClassOf<PostEffect>())) continue;
    auto* effect = static_cast<PostEffect*>(component);
    effect->camera_ = this;
    effect->Apply();
    effect->camera_ = nullptr;
  }
  drawnScene->afterDrawing(*this);
}

void Camera::DrawOver(Renderer& renderer, bool clearDepth) {
  if (!RecordsOnly()) {
    BindPicture();
    glDisable(GL_SCISSOR_TEST);
    glDepthMask(true);
    if (clearDepth) glClear(GL_DEPTH_BUFFER_BIT);
  }
  SetView();
  DrawQueue& queue = drawnScene->queue;
  queue.Clear();
  renderer.Collect(queue, *this, 0);
  queue.Draw(this, true, RecordsOnly());
}

CLASS(PostEffect);

void PostEffect::Draw(Material& material) {
  if (!camera_) return;
  RenderTexture& source = drawnScene->effectSource;
  RenderTexture* target = camera_->target.Get();
  RenderTarget& picture = target ? target->Target() : Screen::Instance().Frame();
  source.SetUp(picture.Size().x, picture.Size().y, 0);
  if (!camera_->RecordsOnly()) picture.CopyTo(source.Target());
  BatchDrawer& batch = BatchDrawer::Instance();
  static constexpr BatchVertex whole[] = {
      {{-1, -1, 0}, {0, 0}}, {{-1, 1, 0}, {0, 1}}, {{1, 1, 0}, {1, 1}}, {{1, -1, 0}, {1, 0}}};
  batch.Begin(Mat4(1), target);
  batch.Quads({.texture = &source, .material = &material}, whole);
  batch.End();
}

CLASS(MaterialEffect);

void MaterialEffect::Describe(Fields& f) {
  PostEffect::Describe(f);
  f("Material", material);
}

void MaterialEffect::Apply() {
  if (material) Draw(*material);
}

void DrawMesh(Mesh& mesh, const Mat4& place, Material& material, int layer, Camera* only, int subMesh,
              const ValueBlock* values) {
  if (drawnScene->looseCount == drawnScene->loose.size()) drawnScene->loose.emplace_back();
  LooseMesh& loose = drawnScene->loose[drawnScene->looseCount++];
  loose.mesh = &mesh;
  loose.material = &material;
  loose.only = only;
  loose.place = place;
  loose.layer = layer;
  loose.subMesh = subMesh;
  if (values)
    loose.values = *values;
  else
    loose.values.Clear();
}

void DrawScene() {
  FrameRecord::Last().Clear();
  const float delta = Time::Delta();
  for (Renderer* renderer : ActiveRenderers()) renderer->Advance(delta);
  if (!Screen::Instance().RecordsFrames()) {
    drawnScene->looseCount = 0;
    return;
  }
  Screen::Instance().Frame().StartPicture();
  Light::SetShaderValues();
  const std::vector<Camera*>& cameras = Camera::All();
  for (size_t i = 0; i < cameras.size(); ++i) cameras[i]->Draw();
  drawnScene->looseCount = 0;
}

}  // namespace engine

#include "engine/interface/canvas_content.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/renderer.h"
#include "engine/interface/canvas.h"
#include "engine/interface/font.h"
#include "engine/interface/graphic.h"
#include "engine/interface/mask.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"

namespace engine {

namespace {

constexpr size_t kMostBatchVertices = 65536;
constexpr Rect kEverywhere{-1e9f, -1e9f, 2e9f, 2e9f};

bool Overlap(const Vec4& a, const Vec4& b) { return a.x < b.z && b.x < a.z && a.y < b.w && b.y < a.w; }
Vec4 Union(const Vec4& a, const Vec4& b) {
  return {std::min(a.x, b.x), std::min(a.y, b.y), std::max(a.z, b.z), std::max(a.w, b.w)};
}
Vec4 EdgesOf(const Rect& r) { return {r.x, r.y, r.x + r.width, r.y + r.height}; }

Rect Inside(const Rect& a, const Rect& b) {
  Vec4 p = EdgesOf(a), q = EdgesOf(b);
  float left = std::max(p.x, q.x), lower = std::max(p.y, q.y);
  return {left, lower, std::max(0.0f, std::min(p.z, q.z) - left), std::max(0.0f, std::min(p.w, q.w) - lower)};
}

Rect Around(const Mat4& m, const Rect& r) {  // also when the matrix has a perspective
  Vec2 low(std::numeric_limits<float>::max()), high(-low);
  for (Vec2 corner :
       {Vec2(r.x, r.y), Vec2(r.x + r.width, r.y), Vec2(r.x, r.y + r.height), Vec2(r.x + r.width, r.y + r.height)}) {
    Vec4 p = m * Vec4(corner, 0, 1);
    Vec2 at = Vec2(p) / (p.w == 0 ? 1 : p.w);
    low = glm::min(low, at);
    high = glm::max(high, at);
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

uint32_t Tinted(uint32_t color, const Color& tint, bool replaces) {
  auto part = [&](int shift, float by) {
    return uint32_t((replaces && shift < 24 ? 255 : float(color >> shift & 255)) * by + 0.5f) << shift;
  };
  return part(0, tint.r) | part(8, tint.g) | part(16, tint.b) | part(24, tint.a);
}

template <class T>
T* RunningOn(const SceneObject& node) {
  T* found = node.Get<T>();
  return found && found->Running() ? found : nullptr;
}

bool DrawsSomething(const SceneObject& node) {
  static const ClassInfo &graphic = ClassOf<Graphic>(), &renderer = ClassOf<Renderer>();
  for (const Component* component : node.Components()) {
    const ClassInfo& type = component->Class();
    if (type.IsA(graphic) || type.IsA(renderer)) return true;
  }
  return false;
}

}  // namespace

// --- finding what is there ---

CanvasContent::~CanvasContent() { ForgetStops(); }

void CanvasContent::FindContent(Canvas& canvas) {
  // Nobody tells when a renderer ends, or something leaves a node without a UiRect.
  for (const Stop& stop : stops_) old_ |= !stop.renderer;
  for (const Place& place : places_)
    old_ |= !place.node || (place.parent >= 0 && places_[size_t(place.parent)].node != place.node->Parent());
  if (old_) Gather(canvas);
}

void CanvasContent::Gather(Canvas& canvas) {
  old_ = false;
  changed_ = true;
  ForgetStops();
  places_.clear();
  clips_.clear();
  groups_.clear();
  pieces_.clear();
  groups_.push_back({nullptr, -1, 1});
  GatherNode(canvas.Node(), {}, canvas);
}

void CanvasContent::AddPiece(Graphic& graphic, const Context& c, BatchState::Mask mask, bool shows) {
  pieces_.push_back({&graphic, c.place, c.clip, c.group, c.level, mask, shows, {}, 0, Vec4(0), -1});
}

// Particles, trails and models below a canvas are drawn where they stand in the tree. A mask doesn't cut them: they
// come after it.
void CanvasContent::AddStops(const SceneObject& node, const Context& c) {
  for (Component* component : node.Components()) {
    if (!component->Class().IsA(ClassOf<Renderer>())) continue;
    auto* renderer = static_cast<Renderer*>(component);
    renderer->onCanvas = true;
    (c.level ? masked_ : stops_).push_back({renderer, c.place, c.clip, c.group, pieces_.size(), 0});
  }
}

void CanvasContent::ForgetStops() {
  for (Stop& stop : stops_)
    if (stop.renderer) stop.renderer->onCanvas = false;
  stops_.clear();
}

void CanvasContent::GatherNode(SceneObject& node, Context c, const Canvas& canvas) {
  if (!node.Active()) return;
  if (node.Children().empty() && !DrawsSomething(node)) return;  // long lists have thousands of empty places
  if (&node != &canvas.Node()) {
    if (auto* inner = node.Get<Canvas>(); inner && (!inner->Running() || inner->OverrideSorting())) return;
  }
  size_t piecesBefore = pieces_.size(), stopsBefore = stops_.size() + masked_.size(), clipsBefore = clips_.size(),
         groupsBefore = groups_.size();
  places_.push_back({&node, c.place, 0, Mat4(1)});
  c.place = int(places_.size()) - 1;
  if (auto* group = RunningOn<CanvasGroup>(node)) {
    groups_.push_back({group, c.group, -1});
    c.group = int(groups_.size()) - 1;
  }

  Graphic* masking = nullptr;
  for (Component* component : node.Components()) {
    if (!component->Running() || !component->Class().IsA(ClassOf<Graphic>())) continue;
    auto& graphic = static_cast<Graphic&>(*component);
    auto* mask = masking ? nullptr : RunningOn<Mask>(node);
    if (mask) masking = &graphic;
    AddPiece(graphic, c, mask ? BatchState::Mask::Cover : BatchState::Mask::Inside, mask && mask->ShowsGraphic());
  }
  AddStops(node, c);
  if (auto* mask = RunningOn<RectMask>(node)) {
    clips_.push_back({mask, c.place, c.clip, {}, {}});
    c.clip = int(clips_.size()) - 1;
  }
  if (masking) ++c.level;
  for (SceneObject* child : node.Children()) GatherNode(*child, c, canvas);
  if (masking) AddPiece(*masking, c, BatchState::Mask::Uncover);
  if (masking && c.level == 1) {
    for (Stop& stop : masked_) stops_.push_back(stop);
    for (size_t i = stops_.size() - masked_.size(); i < stops_.size(); ++i) stops_[i].piece = pieces_.size();
    masked_.clear();
  }
  if (pieces_.size() > piecesBefore || stops_.size() + masked_.size() > stopsBefore) return;
  places_.erase(places_.begin() + c.place, places_.end());  // nothing to see there: it may end without a word
  clips_.erase(clips_.begin() + long(clipsBefore), clips_.end());
  groups_.erase(groups_.begin() + long(groupsBefore), groups_.end());
}

// --- noticing changes ---

bool CanvasContent::Refresh(Canvas& canvas) {
  FindContent(canvas);
  bool changed = std::exchange(changed_, false);
  pixelsPerUnit_ = canvas.PixelsPerUnit();
  Rect view = canvas.IsRoot() ? canvas.Node().GetOrAdd<UiRect>().LocalRect() : kEverywhere;
  changed |= std::exchange(view_, view) != view;
  changed |= RefreshPlaces();
  changed |= RefreshClips();
  changed |= RefreshGroups(canvas);
  changed |= RefreshPieces();
  return changed;
}

bool CanvasContent::RefreshPlaces() {
  // When the whole canvas moves, with a camera for instance, every node's place in the world is new, but not the one on
  // the canvas.
  bool changed = false;
  for (Place& place : places_) {
    uint32_t version = place.node->PlaceVersion();
    if (version == place.version || place.parent < 0) continue;
    place.version = version;
    const SceneObject& node = *place.node;
    Mat4 toCanvas = places_[size_t(place.parent)].toCanvas *
                    Transformation(node.LocalPosition(), node.LocalRotation(), node.LocalScale());
    if (toCanvas == place.toCanvas) continue;
    place.toCanvas = toCanvas;
    changed = true;
  }
  return changed;
}

bool CanvasContent::RefreshClips() {
  bool changed = false;
  for (Clip& clip : clips_) {
    clip.opening = clip.mask->Opening();
    Rect area = Around(places_[size_t(clip.place)].toCanvas, clip.opening);
    if (clip.parent >= 0) area = Inside(area, clips_[size_t(clip.parent)].area);
    changed |= std::exchange(clip.area, area) != area;
  }
  return changed;
}

// Groups reach into canvases with an order of their own.
static float AlphaAbove(const Canvas& canvas) {
  float alpha = 1;
  for (SceneObject* up = canvas.IsRoot() ? nullptr : canvas.Node().Parent(); up; up = up->Parent())
    if (auto* group = RunningOn<CanvasGroup>(*up)) alpha *= Clamp01(group->Alpha());
  return alpha;
}

bool CanvasContent::RefreshGroups(const Canvas& canvas) {
  bool changed = false;
  for (Group& group : groups_) {
    float alpha =
        group.group ? Clamp01(group.group->Alpha()) * groups_[size_t(group.parent)].alpha : AlphaAbove(canvas);
    changed |= std::exchange(group.alpha, alpha) != alpha;
  }
  return changed;
}

bool CanvasContent::RefreshPieces() {
  const std::pair signs(pixelsPerUnit_, GlyphTexture::Version());
  bool changed = false;
  for (Piece& piece : pieces_) {
    Graphic& graphic = *piece.graphic;
    if (std::exchange(graphic.filledFor_, signs) != signs) graphic.shapeOld_ = true;
    changed |= graphic.shapeOld_ || piece.tint != graphic.tint_;
    piece.tint = graphic.tint_;
  }
  return changed;
}

// --- batches ---

void CanvasContent::Build() {
  batches_.clear();
  transformed_.clear();
  firstOpenBatch_ = 0;
  size_t stop = 0;
  for (size_t i = 0; i < pieces_.size(); ++i) {
    for (; stop < stops_.size() && stops_[stop].piece <= i; ++stop)
      stops_[stop].batch = firstOpenBatch_ = batches_.size();
    Piece& piece = pieces_[i];
    bool border = piece.mask != BatchState::Mask::Inside;
    if (border) firstOpenBatch_ = batches_.size();
    if (Transform(piece)) Join(int(i));
    if (border) firstOpenBatch_ = batches_.size();
  }
  for (; stop < stops_.size(); ++stop) stops_[stop].batch = batches_.size();
  PutTogether();
}

// Neither turned nor scaled, but for what a change of parents leaves behind.
static bool IsUpright(const Mat4& m) {
  for (int i = 0; i < 3; ++i) {
    for (int j = 0; j < 3; ++j) {
      if (std::abs(m[i][j] - float(i == j)) > 1e-4f) return false;
    }
  }
  return true;
}

bool CanvasContent::Transform(Piece& piece) {
  float alpha = groups_[size_t(piece.group)].alpha;
  const UiMesh& mesh = piece.graphic->Mesh();
  bool masks = piece.mask != BatchState::Mask::Inside;
  if (mesh.indices.empty() || (alpha <= 0 && !masks) || mesh.vertices.size() > kMostBatchVertices) return false;

  Color tint = piece.tint.color;
  tint.a *= alpha;
  bool tinted = piece.tint.replaces || tint != kWhite;
  Mat4 m = places_[size_t(piece.place)].toCanvas;
  if (piece.graphic->KeepsToPixels() && view_ != kEverywhere && IsUpright(m)) {
    Vec2 corner(view_.x, view_.y), place = corner + glm::round((Vec2(m[3]) - corner) * pixelsPerUnit_) / pixelsPerUnit_;
    m[3] = Vec4(place, m[3].z, 1);
  }
  size_t first = transformed_.size();
  transformed_.insert(transformed_.end(), mesh.vertices.begin(), mesh.vertices.end());
  Vec3 low(std::numeric_limits<float>::max()), high(-low);
  for (size_t i = first; i < transformed_.size(); ++i) {
    BatchVertex& vertex = transformed_[i];
    vertex.position = TransformPoint(m, vertex.position);
    low = glm::min(low, vertex.position);
    high = glm::max(high, vertex.position);
    if (tinted) vertex.color = Tinted(vertex.color, tint, piece.tint.replaces);
  }
  piece.bounds = {low.x, low.y, high.x, high.y};
  constexpr float kEdgeOn = 0.001f;
  const Rect& seen = piece.clip >= 0 ? clips_[size_t(piece.clip)].area : view_;
  bool hidden = high.x - low.x < kEdgeOn || high.y - low.y < kEdgeOn || !Overlap(piece.bounds, EdgesOf(seen));
  if (hidden && !masks) {
    transformed_.resize(first);
    return false;
  }
  piece.firstVertex = uint32_t(first);
  return true;
}

void CanvasContent::Join(int index) {
  Piece& piece = pieces_[size_t(index)];
  const UiMesh& mesh = piece.graphic->mesh_;
  BatchState state{.texture = piece.graphic->MainTexture(),
                   .material = piece.graphic->GetMaterial(),
                   .scissor = {},
                   .mask = piece.mask,
                   .level = piece.level,
                   .maskShows = piece.maskShows};
  piece.next = -1;
  auto overlaps = [&](const Batch& batch) {
    if (!Overlap(batch.bounds, piece.bounds)) return false;
    for (int i = batch.first; i >= 0; i = pieces_[size_t(i)].next)
      if (Overlap(pieces_[size_t(i)].bounds, piece.bounds)) return true;
    return false;
  };
  auto vertexCount = uint32_t(mesh.vertices.size());
  Batch* joined = nullptr;  // the earliest that nothing below this piece comes after
  for (size_t i = batches_.size(); i-- > firstOpenBatch_;) {
    Batch& batch = batches_[i];
    if (batch.clip == piece.clip && batch.state == state && batch.vertexCount + vertexCount <= kMostBatchVertices)
      joined = &batch;
    if (overlaps(batch)) break;
  }
  if (joined) {
    pieces_[size_t(joined->last)].next = index;
    joined->last = index;
    joined->bounds = Union(joined->bounds, piece.bounds);
    joined->vertexCount += vertexCount;
    return;
  }
  batches_.push_back({state, piece.clip, index, index, piece.bounds, vertexCount, 0, 0, 0});
}

void CanvasContent::PutTogether() {
  vertices_.clear();
  indices_.clear();
  for (Batch& batch : batches_) {
    batch.firstVertex = uint32_t(vertices_.size());
    batch.firstIndex = uint32_t(indices_.size());
    for (int i = batch.first; i >= 0; i = pieces_[size_t(i)].next) {
      const Piece& piece = pieces_[size_t(i)];
      const UiMesh& mesh = piece.graphic->mesh_;
      size_t offset = vertices_.size() - batch.firstVertex;
      auto from = transformed_.begin() + piece.firstVertex;
      vertices_.insert(vertices_.end(), from, from + long(mesh.vertices.size()));
      for (uint16_t corner : mesh.indices) indices_.push_back(uint16_t(offset + corner));
    }
    batch.indexCount = uint32_t(indices_.size()) - batch.firstIndex;
  }
}

void CanvasContent::Draw(Canvas& canvas, const Mat4& projection, RenderTexture* target, Vec2 picture) {
  // Texts may find their texture full. Then it starts anew, larger if it can, and what was filled before is filled
  // again. By the third pass it is as large as it gets.
  for (int pass = 0; pass < 3 && Refresh(canvas); ++pass) Build();
  if (batches_.empty() && stops_.empty()) return;
  BatchDrawer& drawer = BatchDrawer::Instance();
  drawer.Begin(projection, target);
  nextStop_ = 0;
  for (size_t i = 0; i < batches_.size(); ++i) {
    if (nextStop_ < stops_.size() && stops_[nextStop_].batch <= i) {
      drawer.End();
      DrawStops(i, canvas);
      drawer.Begin(projection, target);
    }
    const Batch& batch = batches_[i];
    BatchState state = batch.state;
    if (batch.clip >= 0) {
      Rect r = Around(projection, clips_[size_t(batch.clip)].area);
      Vec2 corner = (Vec2(r.x, r.y) * 0.5f + 0.5f) * picture;
      state.scissor = Rect{corner.x, corner.y, r.width / 2 * picture.x, r.height / 2 * picture.y};
    }
    drawer.Triangles(state, {vertices_.data() + batch.firstVertex, batch.vertexCount},
                     {indices_.data() + batch.firstIndex, batch.indexCount});
  }
  drawer.End();
  DrawStops(batches_.size(), canvas);
}

void CanvasContent::DrawStops(size_t batch, const Canvas& canvas) {
  Camera* camera = canvas.GetCamera();
  for (; nextStop_ < stops_.size() && stops_[nextStop_].batch <= batch; ++nextStop_) {
    const Stop& stop = stops_[nextStop_];
    if (!camera || !stop.renderer || !stop.renderer->Running()) continue;
    if (groups_[size_t(stop.group)].alpha <= 0) continue;
    Vec2 at(places_[size_t(stop.place)].toCanvas[3]);
    if (stop.clip >= 0 && !clips_[size_t(stop.clip)].area.Contains(at)) continue;
    camera->DrawOver(*stop.renderer, nextStop_ == 0);
  }
}

// --- touches ---

// Masks end at the canvas, groups reach into it.
static bool TakesTouch(const Graphic& graphic, const Canvas& canvas, Vec2 screen) {
  bool within = true;
  for (SceneObject* up = &graphic.Node(); up; up = up->Parent()) {
    if (auto* group = RunningOn<CanvasGroup>(*up); group && !group->BlocksTouches()) return false;
    for (size_t i = 0; within && i < up->Components().size(); ++i) {
      Component* component = up->Components()[i];
      auto* filter = component->Running() ? dynamic_cast<ITouchFilter*>(component) : nullptr;
      if (filter && !filter->TakesTouch(screen, canvas.GetCamera())) return false;
    }
    within &= up != &canvas.Node();
  }
  return true;
}

Graphic* CanvasContent::GraphicAt(Canvas& canvas, Vec2 screen) {
  FindContent(canvas);
  const Camera* camera = canvas.GetCamera();
  for (size_t i = pieces_.size(); i-- > 0;) {
    const Piece& piece = pieces_[i];
    Graphic& graphic = *piece.graphic;
    if (!graphic.TakesTouches() || piece.mask == BatchState::Mask::Uncover) continue;
    std::optional<Vec2> point = ScreenToLocal(graphic.Node(), screen, camera);
    if (!point || !graphic.Covers(*point)) continue;
    if (TakesTouch(graphic, canvas, screen)) return &graphic;
  }
  return nullptr;
}

size_t CanvasContent::GraphicCount(Canvas& canvas) {
  FindContent(canvas);
  return pieces_.size();
}

}  // namespace engine

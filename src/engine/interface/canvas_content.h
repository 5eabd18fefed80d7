#pragma once
// What one canvas draws: its graphics in order, put together into few batches. Each frame it looks whether anything
// moved or changed; at rest the batches of the last frame are drawn again.
//
// A graphic joins an earlier batch of the same look when nothing in between lies below it, so labels and frames that
// alternate in the tree still cost one draw for each texture.
#include <vector>

#include "engine/interface/graphic.h"

namespace engine {

class Canvas;
class CanvasGroup;
class RectMask;
class Renderer;
class SceneObject;

class CanvasContent {
 public:
  ~CanvasContent();
  void MarkOld() { old_ = true; }
  void FindContent(Canvas& canvas);  // before cameras draw: they leave its renderers to it
  void Draw(Canvas& canvas, const Mat4& projection, RenderTexture* target, Vec2 picture);
  Graphic* GraphicAt(Canvas& canvas, Vec2 screen);
  size_t GraphicCount(Canvas& canvas);

 private:
  struct Place {  // a node, as seen from the canvas
    Ref<SceneObject> node;
    int parent;
    uint32_t version;
    Mat4 toCanvas;
  };
  struct Clip {
    Ref<RectMask> mask;
    int place, parent;
    Rect opening;  // in the mask's own space
    Rect area;     // in the canvas's space, cut to the parent mask
  };
  struct Group {
    Ref<CanvasGroup> group;
    int parent;
    float alpha;  // with those above
  };
  struct Piece {  // a graphic, or the begin or end of a mask
    Ref<Graphic> graphic;
    int place, clip, group;
    uint8_t level;
    BatchState::Mask mask;
    bool maskShows;
    Graphic::Tint tint;
    uint32_t firstVertex;  // of the transformed ones
    Vec4 bounds;           // left, lower, right, upper edge
    int next;              // in the same batch
  };
  struct Batch {
    BatchState state;  // without the scissor
    int clip, first, last;
    Vec4 bounds;
    uint32_t vertexCount, firstVertex, firstIndex, indexCount;
  };
  struct Stop {  // a renderer of the scene, such as particles, between two pieces
    Ref<Renderer> renderer;
    int place, clip, group;
    size_t piece, batch;  // that it comes before
  };
  struct Context {
    int place = -1, clip = -1, group = 0;
    uint8_t level = 0;
  };

  void Gather(Canvas& canvas);
  void GatherNode(SceneObject& node, Context context, const Canvas& canvas);
  void AddPiece(Graphic& graphic, const Context& context, BatchState::Mask mask = BatchState::Mask::Inside,
                bool shows = false);
  void AddStops(const SceneObject& node, const Context& context);
  void ForgetStops();
  void DrawStops(size_t batch, const Canvas& canvas);
  bool Refresh(Canvas& canvas);  // true when something changed
  bool RefreshPlaces();
  bool RefreshClips();
  bool RefreshGroups(const Canvas& canvas);
  bool RefreshPieces();
  void Build();
  bool Transform(Piece& piece);  // false when nothing of it can be seen
  void Join(int piece);
  void PutTogether();

  bool old_ = true, changed_ = true;
  float pixelsPerUnit_ = 0;
  Rect view_;
  std::vector<Place> places_;
  std::vector<Clip> clips_;
  std::vector<Group> groups_;  // the first stands for those above the canvas
  std::vector<Piece> pieces_;
  std::vector<Batch> batches_;
  std::vector<Stop> stops_;   // in order
  std::vector<Stop> masked_;  // those within a mask, which come after it
  size_t nextStop_ = 0;
  size_t firstOpenBatch_ = 0;  // earlier ones lie beyond the begin or end of a mask
  std::vector<BatchVertex> transformed_, vertices_;
  std::vector<uint16_t> indices_;
};

}  // namespace engine

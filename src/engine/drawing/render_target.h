#pragma once
// Something to draw into: colour, depth and stencil. Scenes are drawn with several samples a pixel, flat things (the
// interface, post effects) on top with one: the samples are put together when the flat part begins.
#include "engine/drawing/gl_handle.h"
#include "engine/geometry/math.h"

namespace engine {

class RenderTarget {
 public:
  void SetUp(Vec2i size, int samples, bool depth = true);  // makes nothing yet
  Vec2i Size() const { return size_; }
  int Samples() const { return samples_; }

  void StartPicture() { flat_ = false; }  // scenes come first again
  void BindScene();                       // after flat drawing scenes get one sample too, until the next picture
  void BindFlat();
  unsigned Texture();  // the colours so far; what is bound stays bound
  void CopyTo(RenderTarget& other);
  void Release();

 private:
  void Make();
  Vec2i size_{0};
  int samples_ = 0;
  bool depth_ = true, flat_ = false;
  GlHandle frame_, color_, depthBuffer_;
  GlHandle sceneFrame_, sceneColor_, sceneDepth_;  // only with several samples
};

}  // namespace engine

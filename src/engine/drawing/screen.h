#pragma once
// The window and the picture in it. The picture is always drawn into a target of our own and copied to the window, so a
// session without a display (SDL_VIDEODRIVER=offscreen) draws what a window shows. Before Open, or when it failed,
// nothing is drawn: the frames are only recorded (frame_record.h).
#include <string>

#include "engine/drawing/bitmap.h"
#include "engine/drawing/render_target.h"

struct SDL_Window;

namespace engine {

struct ScreenOptions {
  Vec2i size{540, 960};
  std::string title = {};
  bool draw = true;         // false: record only
  int samples = 4;          // see PictureCost
  bool fitDisplay = false;  // the window keeps its shape and takes the display's whole height
};

// What may be given up for speed.
struct PictureCost {
  int samples = 0;         // for smooth edges in scenes; 0 is the fastest
  float outlineError = 0;  // pixels by which simpler meshes may change an outline
  int pixels = 2'600'000;  // of the picture at most; a larger window shows it enlarged
};

class Screen {
 public:
  static Screen& Instance();
  Screen() = default;
  ~Screen() { Close(); }

  bool Open(const ScreenOptions& options);                 // false and an error line when there is no way to draw
  const std::string& Failure() const { return failure_; }  // that line
  void Close();
  bool CanDraw() const { return context_ != nullptr; }

  Vec2i Size() const { return size_; }  // of the picture, in pixels
  // Pixels of the picture for one of the window, which may show it enlarged.
  float PixelsPerDot() const { return float(size_.y) / float(shown_.y); }
  // Another picture size in the same window; {0, 0} follows the window again.
  void SetResolution(Vec2i size);
  void ResizeWindow(Vec2i size);
  void WindowResized();                    // the host saw the window's size change
  Vec2 ToPicture(Vec2 windowPoint) const;  // window points count from the upper left, the picture's from the lower left
  Vec2 ToWindow(Vec2 picturePoint) const;
  Vec2 PixelsPerPoint() const;  // the window's; above 1 on a scaled display
  void SetCost(const PictureCost& cost);
  const PictureCost& Cost() const { return cost_; }
  void SetIcon(const Bitmap& icon);
  SDL_Window* Window() const { return window_; }

  // Off: frames are only recorded, which saves nearly all of their time. Cameras go on drawing into textures.
  void ShowFrames(bool show) { showsFrames_ = show; }
  bool ShowsFrames() const { return showsFrames_; }
  // Off: they aren't even recorded, and canvases are laid out only when somebody asks for it: for simulations.
  void RecordFrames(bool record) { recordsFrames_ = record; }
  bool RecordsFrames() const { return recordsFrames_; }

  RenderTarget& Frame() { return frame_; }
  void Present();
  void Finish();                              // waits until all that was asked for is drawn: for measuring
  Bitmap Picture();                           // what the frame holds; black without drawing
  bool SavePicture(const std::string& path);  // a JPEG when it ends in ".jpg", else a PNG

 private:
  void FitPicture();
  void DrawIntoSmoothedWindow();
  SDL_Window* window_ = nullptr;
  void* context_ = nullptr;
  Vec2i size_{540, 960}, windowSize_{540, 960}, resolution_{0};
  Vec2i corner_{0};                // where the picture stands in the window
  Vec2i shown_{540, 960};          // its size there
  bool windowIsSmoothed_ = false;  // a driver may be set to smooth the edges in every window
  PictureCost cost_;
  bool showsFrames_ = true, recordsFrames_ = true;
  std::string failure_;
  RenderTarget frame_;
};

}  // namespace engine

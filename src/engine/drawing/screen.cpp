#include "engine/drawing/screen.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>

#include <filesystem>

#include "engine/drawing/batch.h"
#include "engine/drawing/texture.h"
#include "engine/objects/per_root.h"
#include "engine/platform/log.h"
#include "engine/storage/files.h"

namespace engine {

static PerRoot<Screen> theScreen;
Screen& Screen::Instance() { return *theScreen; }

// Once a process: the system's drawing libraries leak when they are taken out of memory, and take long to load.
static bool StartVideo() {
  if (SDL_WasInit(SDL_INIT_VIDEO)) return true;
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
  SDL_StopTextInput();  // it begins with it on, and a Chinese input method would take the keys that steer
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  return SDL_GL_LoadLibrary(nullptr) == 0;
}

constexpr Vec2i kLeastSize{225, 400};                    // below it no text can be read
constexpr Color kBesidePicture{0.17f, 0.13f, 0.31f, 1};  // in a wide window: the outlines' colour, softer than black

static Vec2i FitDisplay(Vec2i size) {
  constexpr int kFrame = 80;  // the title bar and border, whose real size is known only once the window is shown
  SDL_Rect room;
  if (SDL_GetDisplayUsableBounds(0, &room) != 0) return size;
  const float scale = std::min(float(room.w) / float(size.x), float(room.h - kFrame) / float(size.y));
  return glm::max(Vec2i(Vec2(size) * scale), kLeastSize);
}

bool Screen::Open(const ScreenOptions& options) {
  Close();
  windowSize_ = glm::max(options.size, Vec2i(1));
  cost_ = {.samples = options.samples};
  FitPicture();
  if (!options.draw) return true;

  auto fail = [&](const char* what) {
    failure_ = std::string("Can't draw: ") + what + " (" + SDL_GetError() + ").";
    LogError(failure_);
    Close();
    return false;
  };
  if (!StartVideo()) return fail("no display");
  if (options.fitDisplay) windowSize_ = FitDisplay(windowSize_);
  window_ = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, windowSize_.x,
                             windowSize_.y, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!window_) return fail("no window");
  if (options.fitDisplay) SDL_SetWindowMinimumSize(window_, kLeastSize.x, kLeastSize.y);
  context_ = SDL_GL_CreateContext(window_);
  if (!context_) return fail("no OpenGL ES 3");
  GlHandle::SetContext(true);
  SDL_GL_SetSwapInterval(1);
  // A driver may give a window that brightens all that is drawn there, until it is told not to.
  constexpr GLenum kFramebufferSrgb = 0x8db9;
  if (SDL_GL_ExtensionSupported("GL_EXT_sRGB_write_control")) glDisable(kFramebufferSrgb);
  GLint samples = 0;
  glGetIntegerv(GL_SAMPLES, &samples);
  windowIsSmoothed_ = samples > 0;
  WindowResized();
  return true;
}

void Screen::Close() {
  frame_.Release();
  if (context_) {
    GlHandle::SetContext(false);
    SDL_GL_DeleteContext(context_);
  }
  if (window_) SDL_DestroyWindow(window_);
  context_ = nullptr;
  window_ = nullptr;
}

// The picture is upright: in a wide window it stands in the middle, at most three quarters as wide as high.
void Screen::FitPicture() {
  shown_ = windowSize_;
  shown_.x = std::max(1, std::min(shown_.x, shown_.y * 3 / 4));
  corner_ = (windowSize_ - shown_) / 2;
  const float scale = std::min(1.0f, std::sqrt(float(cost_.pixels) / (float(shown_.x) * float(shown_.y))));
  size_ = resolution_.x > 0 && resolution_.y > 0 ? resolution_ : glm::max(Vec2i(Vec2(shown_) * scale), Vec2i(1));
  frame_.SetUp(size_, cost_.samples);
}

void Screen::SetResolution(Vec2i size) {
  resolution_ = size;
  FitPicture();
}

void Screen::SetCost(const PictureCost& cost) {
  cost_ = cost;
  FitPicture();
}

void Screen::SetIcon(const Bitmap& icon) {
  if (!window_ || icon.pixels.empty()) return;
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, icon.width, icon.height, 32, SDL_PIXELFORMAT_RGBA32);
  if (!surface) return;
  for (int y = 0; y < icon.height; ++y)  // its rows count from the top
    std::copy_n(icon.At(0, icon.height - 1 - y), icon.width * 4,
                static_cast<uint8_t*>(surface->pixels) + y * surface->pitch);
  SDL_SetWindowIcon(window_, surface);
  SDL_FreeSurface(surface);
}

void Screen::ResizeWindow(Vec2i size) {
  windowSize_ = glm::max(size, Vec2i(1));
  if (window_) {
    SDL_SetWindowSize(window_, windowSize_.x, windowSize_.y);
    WindowResized();
  } else {
    FitPicture();
  }
}

void Screen::WindowResized() {
  if (!window_) return;
  SDL_GL_GetDrawableSize(window_, &windowSize_.x, &windowSize_.y);
  windowSize_ = glm::max(windowSize_, Vec2i(1));
  FitPicture();
}

Vec2 Screen::PixelsPerPoint() const {
  if (!window_) return Vec2(1);
  Vec2i points;
  SDL_GetWindowSize(window_, &points.x, &points.y);
  return Vec2(windowSize_) / Vec2(glm::max(points, Vec2i(1)));
}

Vec2 Screen::ToPicture(Vec2 point) const {
  const Vec2 pixel = point * PixelsPerPoint() - Vec2(corner_);
  const Vec2 picture = pixel * Vec2(size_) / Vec2(shown_);
  return {picture.x, float(size_.y) - picture.y};
}

Vec2 Screen::ToWindow(Vec2 point) const {
  const Vec2 pixel = Vec2(point.x, float(size_.y) - point.y) * Vec2(shown_) / Vec2(size_);
  return (pixel + Vec2(corner_)) / PixelsPerPoint();
}

// OpenGL ES copies nothing into a window with several samples a pixel, but it draws there.
void Screen::DrawIntoSmoothedWindow() {
  struct Picture : Texture {
    unsigned GlTexture() override { return Screen::Instance().Frame().Texture(); }
  } picture;
  constexpr BatchVertex kWhole[] = {
      {{-1, -1, 0}, {0, 0}}, {{-1, 1, 0}, {0, 1}}, {{1, 1, 0}, {1, 1}}, {{1, -1, 0}, {1, 0}}};
  BatchDrawer& batch = BatchDrawer::Instance();
  batch.Begin(Mat4(1));
  batch.Quads({.texture = &picture}, kWhole);
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glViewport(corner_.x, corner_.y, shown_.x, shown_.y);
  batch.End();
}

void Screen::Present() {
  if (!CanDraw() || !showsFrames_) return;
  frame_.BindFlat();
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glDisable(GL_SCISSOR_TEST);
  if (corner_ != Vec2i(0)) {
    glClearColor(kBesidePicture.r, kBesidePicture.g, kBesidePicture.b, 1);
    glClear(GL_COLOR_BUFFER_BIT);
  }
  if (windowIsSmoothed_) {
    DrawIntoSmoothedWindow();
  } else {
    Vec2i end = corner_ + shown_;
    glBlitFramebuffer(0, 0, size_.x, size_.y, corner_.x, corner_.y, end.x, end.y, GL_COLOR_BUFFER_BIT,
                      size_ == shown_ ? GL_NEAREST : GL_LINEAR);
  }
  SDL_GL_SwapWindow(window_);
}

void Screen::Finish() {
  if (CanDraw()) glFinish();
}

Bitmap Screen::Picture() {
  Bitmap image{size_.x, size_.y, std::vector<uint8_t>(size_t(size_.x) * size_t(size_.y) * 4)};
  if (!CanDraw()) return image;
  frame_.BindFlat();
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, size_.x, size_.y, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
  return image;
}

bool Screen::SavePicture(const std::string& path) {
  MakeFolders(std::filesystem::path(path).parent_path().string());
  const std::string picture = path.ends_with(".jpg") ? EncodeJpeg(Picture()) : EncodePng(Picture(), false);
  return DeleteFile(path) && AppendToFile(path, picture);  // without waiting for the disk, as films have hundreds
}

}  // namespace engine

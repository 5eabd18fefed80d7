#pragma once
// One object on the graphics side: a texture, a buffer, a program. It ends with its context: what is left over by then
// tests false and is made anew by its owner when something draws again. Without a context nothing is ever made.
#include <cstdint>
#include <utility>

namespace engine {

class GlHandle {
 public:
  enum class Kind : uint8_t { Texture, Buffer, VertexArray, Framebuffer, Renderbuffer, Program };

  GlHandle() = default;
  GlHandle(GlHandle&& o) noexcept { *this = std::move(o); }
  GlHandle& operator=(GlHandle&& o) noexcept;
  ~GlHandle() { Reset(); }

  void Make(Kind kind);  // nothing without a context
  void Reset();
  explicit operator bool() const { return id_ != 0 && context_ == present_; }
  unsigned Id() const { return *this ? id_ : 0; }

  static bool HasContext() { return present_ != 0; }
  static void SetContext(bool exists);  // by the screen, when its context begins or ends

 private:
  unsigned id_ = 0;
  uint32_t context_ = 0;
  Kind kind_ = Kind::Texture;
  static uint32_t present_, made_;
};

}  // namespace engine

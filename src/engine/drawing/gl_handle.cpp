/*
 * Makes and deletes graphics objects and ties each handle to the context it was made in. A handle
 * counts only while its context_ equals present_.
 */
#include "engine/drawing/gl_handle.h"

#include <GLES3/gl3.h>

namespace engine {

uint32_t GlHandle::present_ = 0;
uint32_t GlHandle::made_ = 0;

// Contexts are numbered 1, 2 and so on, with 0 between them, so a handle from the first never
// matches the second.
void GlHandle::SetContext(bool exists) { present_ = exists ? ++made_ : 0; }

GlHandle& GlHandle::operator=(GlHandle&& o) noexcept {
  if (this == &o) return *this;
  Reset();
  id_ = std::exchange(o.id_, 0);
  context_ = o.context_;
  kind_ = o.kind_;
  return *this;
}

void GlHandle::Make(Kind kind) {
  Reset();
  if (!HasContext()) return;
  // Set only after Reset, which needs the old kind to delete the old object.
  kind_ = kind;
  context_ = present_;
  switch (kind) {
    case Kind::Texture:
      glGenTextures(1, &id_);
      break;
    case Kind::Buffer:
      glGenBuffers(1, &id_);
      break;
    case Kind::VertexArray:
      glGenVertexArrays(1, &id_);
      break;
    case Kind::Framebuffer:
      glGenFramebuffers(1, &id_);
      break;
    case Kind::Renderbuffer:
      glGenRenderbuffers(1, &id_);
      break;
    case Kind::Program:
      id_ = glCreateProgram();
      break;
  }
}

void GlHandle::Reset() {
  // Id is 0 for an ended context, so a stale number can't delete a newer object.
  unsigned id = Id();
  id_ = 0;
  if (!id) return;
  switch (kind_) {
    case Kind::Texture:
      glDeleteTextures(1, &id);
      break;
    case Kind::Buffer:
      glDeleteBuffers(1, &id);
      break;
    case Kind::VertexArray:
      glDeleteVertexArrays(1, &id);
      break;
    case Kind::Framebuffer:
      glDeleteFramebuffers(1, &id);
      break;
    case Kind::Renderbuffer:
      glDeleteRenderbuffers(1, &id);
      break;
    case Kind::Program:
      glDeleteProgram(id);
      break;
  }
}

}  // namespace engine

#include "engine/drawing/render_target.h"

#include <GLES3/gl3.h>

namespace engine {

void RenderTarget::SetUp(Vec2i size, int samples, bool depth) {
  size = glm::max(size, Vec2i(1));
  if (size == size_ && samples == samples_ && depth == depth_) return;
  Release();
  size_ = size;
  samples_ = samples;
  depth_ = depth;
}

void RenderTarget::Release() {
  for (GlHandle* h : {&frame_, &color_, &depthBuffer_, &sceneFrame_, &sceneColor_, &sceneDepth_}) h->Reset();
}

static void MakeBuffer(GlHandle& buffer, Vec2i size, int samples, GLenum format, GLenum attachment) {
  buffer.Make(GlHandle::Kind::Renderbuffer);
  glBindRenderbuffer(GL_RENDERBUFFER, buffer.Id());
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, size.x, size.y);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, buffer.Id());
}

void RenderTarget::Make() {
  if (frame_ || !GlHandle::HasContext()) return;
  color_.Make(GlHandle::Kind::Texture);
  glBindTexture(GL_TEXTURE_2D, color_.Id());
  glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, size_.x, size_.y);
  for (GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
    glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
  for (GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
  frame_.Make(GlHandle::Kind::Framebuffer);
  glBindFramebuffer(GL_FRAMEBUFFER, frame_.Id());
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, color_.Id(), 0);
  if (depth_) MakeBuffer(depthBuffer_, size_, 0, GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL_ATTACHMENT);

  GLint most = 0;
  glGetIntegerv(GL_MAX_SAMPLES, &most);
  int samples = std::min(samples_, int(most));
  if (samples < 2) return;
  sceneFrame_.Make(GlHandle::Kind::Framebuffer);
  glBindFramebuffer(GL_FRAMEBUFFER, sceneFrame_.Id());
  MakeBuffer(sceneColor_, size_, samples, GL_RGBA8, GL_COLOR_ATTACHMENT0);
  if (depth_) MakeBuffer(sceneDepth_, size_, samples, GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL_ATTACHMENT);
}

void RenderTarget::BindScene() {
  Make();
  glBindFramebuffer(GL_FRAMEBUFFER, sceneFrame_ && !flat_ ? sceneFrame_.Id() : frame_.Id());
}

void RenderTarget::BindFlat() {
  Make();
  if (sceneFrame_ && !flat_) {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, sceneFrame_.Id());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frame_.Id());
    glDisable(GL_SCISSOR_TEST);
    glBlitFramebuffer(0, 0, size_.x, size_.y, 0, 0, size_.x, size_.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  }
  flat_ = true;
  glBindFramebuffer(GL_FRAMEBUFFER, frame_.Id());
}

unsigned RenderTarget::Texture() {
  if (!frame_ || (sceneFrame_ && !flat_)) {
    GLint bound = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &bound);
    BindFlat();
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(bound));
  }
  return color_.Id();
}

void RenderTarget::CopyTo(RenderTarget& other) {
  other.BindFlat();
  BindFlat();
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, other.frame_.Id());
  glDisable(GL_SCISSOR_TEST);
  glBlitFramebuffer(0, 0, size_.x, size_.y, 0, 0, other.size_.x, other.size_.y, GL_COLOR_BUFFER_BIT,
                    size_ == other.size_ ? GL_NEAREST : GL_LINEAR);
}

}  // namespace engine

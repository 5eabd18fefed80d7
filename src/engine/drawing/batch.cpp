#include "engine/drawing/batch.h"

#include <GLES3/gl3.h>

#include <cstddef>

#include "engine/drawing/frame_record.h"
#include "engine/drawing/pipeline.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/texture.h"
#include "engine/objects/per_root.h"

namespace engine {

namespace {
PerRoot<BatchDrawer> batchDrawer;

struct BatchMaterials {  // what is used for states without a material
  Material plain{Shader::Find("interface")}, mask{Shader::Find("interface")};
  ValueBlock values;
  BatchMaterials() { mask.SetKeyword("_MASK_ON", true); }
};
PerRoot<BatchMaterials> batchMaterials;
}  // namespace

BatchDrawer& BatchDrawer::Instance() { return *batchDrawer; }

uint32_t PackColor(Color c) {
  auto byte = [](float v) { return uint32_t(Clamp01(v) * 255 + 0.5f); };
  return byte(c.r) | byte(c.g) << 8 | byte(c.b) << 16 | byte(c.a) << 24;
}

Mat4 BatchDrawer::PixelProjection(Vec2 size) {
  return glm::translate(Mat4(1), Vec3(-1, -1, 0)) * glm::scale(Mat4(1), Vec3(2 / size.x, 2 / size.y, 0));
}

void BatchDrawer::Begin(const Mat4& projection, RenderTexture* target) {
  if (drawing_) End();
  drawing_ = true;
  drawCalls_ = 0;
  vertices_.clear();
  indices_.clear();
  state_ = {};
  recordsOnly_ = !GlHandle::HasContext() || (!target && !Screen::Instance().ShowsFrames());
  if (recordsOnly_) return;
  RenderTarget& to = target ? target->Target() : Screen::Instance().Frame();
  to.BindFlat();
  glViewport(0, 0, to.Size().x, to.Size().y);
  masksClean_ = false;
  ViewValues view;
  view.viewProjection = projection;
  view.pictureSize = Vec4(Vec2(to.Size()), 1.0f / Vec2(to.Size()));
  Pipeline::Instance().SetView(view);
}

void BatchDrawer::SetState(const BatchState& state, size_t newVertices) {
  bool full = vertices_.size() + newVertices > 65536;
  if (state == state_ && !full) return;
  Flush();
  state_ = state;
}

void BatchDrawer::Triangles(const BatchState& state, std::span<const BatchVertex> vertices,
                            std::span<const uint16_t> indices) {
  if (vertices.empty() || vertices.size() > 65536) return;
  SetState(state, vertices.size());
  auto first = uint16_t(vertices_.size());
  vertices_.insert(vertices_.end(), vertices.begin(), vertices.end());
  for (uint16_t index : indices) indices_.push_back(uint16_t(first + index));
}

void BatchDrawer::Quads(const BatchState& state, std::span<const BatchVertex> vertices) {
  constexpr size_t kMost = 65536;
  for (; vertices.size() > kMost; vertices = vertices.subspan(kMost)) Quads(state, vertices.first(kMost));
  SetState(state, vertices.size());
  size_t first = vertices_.size();
  vertices_.insert(vertices_.end(), vertices.begin(), vertices.end());
  for (size_t i = first; i + 3 < vertices_.size(); i += 4) {
    for (size_t corner : {0, 1, 2, 0, 2, 3}) indices_.push_back(uint16_t(i + corner));
  }
}

void BatchDrawer::End() {
  Flush();
  drawing_ = false;
  if (recordsOnly_) return;
  glDisable(GL_SCISSOR_TEST);
  glDisable(GL_STENCIL_TEST);
  glColorMask(true, true, true, true);
}

void BatchDrawer::SetMask() {
  using Mask = BatchState::Mask;
  bool shows = state_.mask == Mask::Inside || (state_.mask == Mask::Cover && state_.maskShows);
  glColorMask(shows, shows, shows, shows);
  if (state_.level == 0 && state_.mask == Mask::Inside) return;
  if (!masksClean_) {
    masksClean_ = true;
    glDisable(GL_SCISSOR_TEST);
    glClearStencil(0);
    glClear(GL_STENCIL_BUFFER_BIT);
    if (state_.scissor) glEnable(GL_SCISSOR_TEST);
  }
  glEnable(GL_STENCIL_TEST);
  glStencilFunc(GL_EQUAL, state_.level, 0xff);
  glStencilOp(GL_KEEP, GL_KEEP, state_.mask == Mask::Inside ? GL_KEEP : state_.mask == Mask::Cover ? GL_INCR : GL_DECR);
}

void BatchDrawer::MakeBuffers() {
  array_.Make(GlHandle::Kind::VertexArray);
  vertexBuffer_.Make(GlHandle::Kind::Buffer);
  indexBuffer_.Make(GlHandle::Kind::Buffer);
  glBindVertexArray(array_.Id());
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_.Id());
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_.Id());
  using namespace shader_places;
  auto attribute = [](GLuint place, int size, GLenum type, size_t offset) {
    glEnableVertexAttribArray(place);
    glVertexAttribPointer(place, size, type, type == GL_UNSIGNED_BYTE, sizeof(BatchVertex),
                          reinterpret_cast<const void*>(offset));
  };
  attribute(kPosition, 3, GL_FLOAT, offsetof(BatchVertex, position));
  attribute(kUv, 2, GL_FLOAT, offsetof(BatchVertex, uv));
  attribute(kColor, 4, GL_UNSIGNED_BYTE, offsetof(BatchVertex, color));
  attribute(kUv2, 2, GL_FLOAT, offsetof(BatchVertex, uv2));
}

void BatchDrawer::Flush() {
  if (indices_.empty()) {
    vertices_.clear();
    return;
  }
  ++drawCalls_;
  Material& plain = state_.mask == BatchState::Mask::Inside ? batchMaterials->plain : batchMaterials->mask;
  Material& material = state_.material ? *state_.material : plain;
  FrameRecord::Last().draws.push_back({nullptr, &material, nullptr, 1, int(indices_.size() / 3)});
  if (!recordsOnly_) {
    static const ShaderName mainTexture = "_MainTex";
    batchMaterials->values.SetTexture(mainTexture, state_.texture);
    Pipeline::Instance().Use(material, false, &batchMaterials->values);
    Pipeline::Instance().SetCull(Cull::None, false);

    if (state_.scissor) {
      glEnable(GL_SCISSOR_TEST);
      const Rect& r = *state_.scissor;
      int left = int(std::lround(r.x)), bottom = int(std::lround(r.y));
      glScissor(left, bottom, std::max(0, int(std::lround(r.x + r.width)) - left),
                std::max(0, int(std::lround(r.y + r.height)) - bottom));
    } else {
      glDisable(GL_SCISSOR_TEST);
    }
    SetMask();

    if (!array_) MakeBuffers();
    glBindVertexArray(array_.Id());
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_.Id());
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices_.size() * sizeof(BatchVertex)), vertices_.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices_.size() * 2), indices_.data(), GL_STREAM_DRAW);
    glDrawElements(GL_TRIANGLES, GLsizei(indices_.size()), GL_UNSIGNED_SHORT, nullptr);
    glBindVertexArray(0);
  }
  vertices_.clear();
  indices_.clear();
}

}  // namespace engine

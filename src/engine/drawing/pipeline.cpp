/*
 * Brings GL into the state for the next draw. SetView and RefreshGlobals fill the uniform blocks
 * shared by all programs; Use picks a material's shader variant and sets its blending, depth,
 * stencil, values and textures, with a renderer's own values laid over them. Nothing is put back
 * afterwards, so each call sets or switches off what the one before may have left. SetCull counts
 * on the clockwise front faces that Use sets.
 */
#include "engine/drawing/pipeline.h"

#include <GLES3/gl3.h>

#include "engine/drawing/frame_record.h"
#include "engine/drawing/texture.h"
#include "engine/objects/per_root.h"

namespace engine {

static PerRoot<Pipeline> drawingPipeline;
Pipeline& Pipeline::Instance() { return *drawingPipeline; }

static PerRoot<FrameRecord> lastFrame;
FrameRecord& FrameRecord::Last() { return *lastFrame; }

static void UploadBlock(GlHandle& buffer, GLuint place, const void* data, size_t size) {
  if (!buffer) buffer.Make(GlHandle::Kind::Buffer);
  glBindBuffer(GL_UNIFORM_BUFFER, buffer.Id());
  // Giving the whole store anew lets the driver hand out fresh memory instead of waiting for draws
  // that still read the old.
  glBufferData(GL_UNIFORM_BUFFER, GLsizeiptr(size), data, GL_STREAM_DRAW);
  glBindBufferBase(GL_UNIFORM_BUFFER, place, buffer.Id());
}

void Pipeline::SetView(const ViewValues& view) {
  if (GlHandle::HasContext()) UploadBlock(view_, shader_places::kView, &view, sizeof(view));
}

void Pipeline::RefreshGlobals() {
  // The buffer is checked too, as the first upload must happen whatever the version is.
  if (globals_ && globalsVersion_ == ShaderGlobals::BlockVersion()) return;
  globalsVersion_ = ShaderGlobals::BlockVersion();
  UploadBlock(globals_, shader_places::kGlobals, ShaderGlobals::Block().data(), ShaderGlobals::Block().size_bytes());
}

static void SetStates(const ShaderSource& source, const Material::Packed& packed) {
  if (packed.blend == Blend::None) {
    glDisable(GL_BLEND);
  } else {
    glEnable(GL_BLEND);
    if (packed.blend == Blend::Alpha)
      glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    // The target's alpha stays as it is, here and for Multiply.
    if (packed.blend == Blend::Add) glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE, GL_ZERO, GL_ONE);
    if (packed.blend == Blend::Multiply) glBlendFuncSeparate(GL_DST_COLOR, GL_ZERO, GL_ZERO, GL_ONE);
  }
  if (source.depth == DepthUse::None || packed.depthTest == 0) {
    // This also ends depth writing, so the mask doesn't matter here.
    glDisable(GL_DEPTH_TEST);
  } else {
    glEnable(GL_DEPTH_TEST);
    // 1 is GL_NEVER, 4 GL_LEQUAL, 8 GL_ALWAYS.
    glDepthFunc(GLenum(GL_NEVER + std::clamp(packed.depthTest, 1, 8) - 1));  // numbered in the same order
    glDepthMask(source.depth == DepthUse::Write);
  }
  if (source.once) {
    glEnable(GL_STENCIL_TEST);
    // A pixel passes while its count is 0 and is counted once drawn, so overlapping parts don't
    // blend twice. One hidden by depth isn't counted.
    glStencilFunc(GL_EQUAL, 0, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
  } else {
    glDisable(GL_STENCIL_TEST);
  }
}

void Pipeline::Use(Material& material, bool skinned, const ValueBlock* values) {
  const Material::Packed& packed = material.Pack();
  if (!GlHandle::HasContext()) return;
  RefreshGlobals();
  Shader& shader = material.GetShader();
  const ShaderSource& source = shader.Source();
  if (values && values->Empty()) values = nullptr;

  uint32_t mix = packed.mix;
  if (values) {  // a texture may be set for this renderer alone
    for (size_t i = 0; i < source.textures.size(); ++i) {
      // Texture bits follow the keyword bits: with 2 keywords, texture 1 is bit 3.
      if (values->GetTexture(source.textures[i].name)) mix |= 1u << (source.keywords.size() + i);
    }
  }
  Shader::Program& program = shader.Variant(mix, skinned);
  SetStates(source, packed);
  glFrontFace(GL_CW);
  if (!program.handle) {
    glUseProgram(Shader::StandIn().Variant(0, skinned).handle.Id());
    return;
  }
  glUseProgram(program.handle.Id());

  const Vec4* uniforms = packed.values.data();
  if (values) {
    // A copy, so that the material's packed values stay as they are for other renderers.
    scratch_ = packed.values;
    for (const ValueBlock::Entry& entry : values->Entries()) {
      const ShaderSource::Value* value = source.Find(entry.name);
      // The smaller count keeps a long entry from running into the next value's place.
      if (value && !value->each)
        std::copy_n(values->At(entry), std::min(entry.count, value->count), &scratch_[size_t(value->place)]);
    }
    uniforms = scratch_.data();
  }
  if (program.values >= 0) glUniform4fv(program.values, source.valueCount, &uniforms->x);

  for (size_t i = 0; i < source.textures.size(); ++i) {
    Texture* texture = values ? values->GetTexture(source.textures[i].name) : nullptr;
    if (!texture) texture = packed.textures[i].Get();
    if (!texture) texture = &Texture::White();
    unsigned id = texture->GlTexture();  // may upload it, so it comes first
    glActiveTexture(GLenum(GL_TEXTURE0 + i));
    glBindTexture(GL_TEXTURE_2D, id);
  }
  glActiveTexture(GL_TEXTURE0 + 7);  // uploads leave the others alone
}

void Pipeline::SetCull(Cull cull, bool mirrored) {
  if (cull == Cull::None) {
    glDisable(GL_CULL_FACE);
    return;
  }
  glEnable(GL_CULL_FACE);
  // Mirroring reverses the winding of the corners, so the side to drop changes with it: Back drops
  // GL_BACK, but GL_FRONT when mirrored.
  glCullFace((cull == Cull::Back) == mirrored ? GL_FRONT : GL_BACK);
}

}  // namespace engine

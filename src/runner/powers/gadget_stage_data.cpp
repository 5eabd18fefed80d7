/*
 * Describes a gadget stage's own fields by name, after those of its StageData base.
 */
#include "runner/powers/gadget_stage_data.h"

namespace game {

CLASS(GadgetStageData);

void GadgetStageData::Describe(engine::Fields& f) {
  StageData::Describe(f);
  f("GadgetType", GadgetType)("EnterSpeed", EnterSpeed)("GadgetStageLength", GadgetStageLength);
  f("GadgetStageChaseLength", GadgetStageChaseLength);
}

}  // namespace game

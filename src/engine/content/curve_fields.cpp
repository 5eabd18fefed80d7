/*
 * Ties the members of curves, gradients and their keys to the names they have in content, where
 * the tangents of a curve key are just "in" and "out".
 */
#include "engine/content/describe.h"
#include "engine/geometry/curve.h"

namespace engine {

void CurveKey::Describe(Fields& f) {
  f("time", time)("value", value)("in", inTangent)("out", outTangent);
  f("inWeight", inWeight)("outWeight", outWeight)("weightedMode", weightedMode);
}
void Curve::Describe(Fields& f) { f("keys", keys)("before", before)("after", after); }
void ColorKey::Describe(Fields& f) { f("color", color)("time", time); }
void AlphaKey::Describe(Fields& f) { f("alpha", alpha)("time", time); }
void Gradient::Describe(Fields& f) { f("colors", colors)("alphas", alphas)("fixed", fixed); }

}  // namespace engine

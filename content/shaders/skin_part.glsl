// Shows of a hero only the parts whose value is above 0, by the part that the mesh's corners name.
#include "world"
#pragma value float _ItemALL = 0
#pragma value float _ItemR = 0
#pragma value float _ItemG = 0
#pragma value float _ItemB = 0
#pragma value float _Item1 = 0
#pragma value float _Item2 = 0
#pragma value float _Item3 = 0
#pragma value float _Item4 = 0
#pragma value float _Item5 = 0
#pragma blend alpha

varying vec4 shade;

#pragma vertex
void main() {
  float items[9] = float[9](0.0, _ItemR, _ItemG, _ItemB, _Item1, _Item2, _Item3, _Item4, _Item5);
  float shown = max(_ItemALL, items[clamp(int(uv2.x + 0.5), 0, 8)]);
  shade = vec4(color.rgb * mix(vec3(0.74, 0.66, 0.86), vec3(1.1), Sun(DirectionToWorld(normal))), shown);
  gl_Position = viewProjection * vec4(ToWorld(position), 1);
}

#pragma fragment
void main() {
  if (shade.a < 0.01) discard;
  result = shade;
}

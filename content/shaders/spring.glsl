// What wobbles on a VertexSpring: the higher a corner, the more it lags behind the motion. A negative speed squashes the
// mesh along the direction instead.
#include "world"
#pragma value color _FlashColor = 1 1 1 1
#pragma value float _FlashMult = 0
#pragma value vector _DirectionAndSpeed = 0 0 0 0

varying vec3 shade;

#pragma vertex
#include "surface"

void main() {
  vec3 direction = _DirectionAndSpeed.xyz;
  float speed = _DirectionAndSpeed.w;
  vec3 along = direction * dot(position, direction);
  vec3 moved = speed >= 0.0 ? position - direction * speed * position.y * position.y
                            : position + (along * 1.5 - position * 0.5) * speed;
  shade = color.rgb * mix(vec3(0.74, 0.66, 0.86), vec3(1.1, 1.09, 1.03), Sun(DirectionToWorld(normal)));
  Show(ToWorld(moved));
}

#pragma fragment
#include "surface_pixels"

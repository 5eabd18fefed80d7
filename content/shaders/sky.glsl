// The sky behind everything, from the horizon's colour up: a mesh that fills the picture, corners from -1 to 1.
#include "world"
#pragma value color _Color1 = 0.208 0.706 0.925 1   // above
#pragma value color _Color0 = 1 1 1 0               // below; its alpha says how much of the fog's colour it replaces
#pragma value color _Color2 = 1 1 1 0               // between them; its alpha says how much of the pale blue it replaces
#pragma value float _Height = 0.36                  // how far up it changes; 1 is straight above
#pragma value float _AlphaMult = 1
#pragma queue 2450
#pragma blend alpha
#pragma cull none
#pragma depth test

varying float height;

#pragma vertex
void main() {
  mat4 back = inverse(viewProjection);
  vec4 near = back * vec4(position.xy, -1, 1), far = back * vec4(position.xy, 1, 1);
  height = normalize(far.xyz / far.w - near.xyz / near.w).y / _Height;
  gl_Position = vec4(position.xy, 1, 1);
}

#pragma fragment
void main() {
  vec3 horizon = mix(_GlobalHazeColor.rgb, _Color0.rgb, _Color0.a), middle = mix(mix(_Color1.rgb, vec3(1), 0.55), _Color2.rgb, _Color2.a);
  float t = clamp(height, 0.0, 1.0);
  vec3 sky = t < 0.5 ? mix(horizon, middle, t * 2.0) : mix(middle, _Color1.rgb, t * 2.0 - 1.0);
  result = vec4(sky, _AlphaMult);
}

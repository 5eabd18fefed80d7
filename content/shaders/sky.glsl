// The sky behind everything, from the horizon's colour up: a mesh that fills the picture, corners from -1 to 1.
#include "world"
#pragma value color _Color0 = 0.208 0.706 0.925 1
#pragma value color _Color1 = 0.62 0.86 0.94 1
#pragma value float _Height = 0.62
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
  height = normalize(far.xyz / far.w - near.xyz / near.w).y;
  gl_Position = vec4(position.xy, 1, 1);
}

#pragma fragment
void main() {
  float t = clamp(height / _Height, 0.0, 1.0);
  vec3 sky = t < 0.45 ? mix(_GlobalHazeColor.rgb, _Color1.rgb, t / 0.45) : mix(_Color1.rgb, _Color0.rgb, (t - 0.45) / 0.55);
  result = vec4(sky, _AlphaMult);
}

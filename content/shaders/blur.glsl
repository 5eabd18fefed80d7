// Draws the picture out from a point, as at great speed.
#include "from_point"

#pragma vertex
void main() {
  place = uv;
  gl_Position = vec4(position.xy, 0, 1);
}

#pragma fragment
void main() {
  vec2 way = (vec2(_CenterX, _CenterY) - place) * _Level * 0.012;
  vec3 sum = vec3(0);
  for (int i = 0; i < 6; ++i) sum += texture(_MainTex, place + way * float(i)).rgb;
  result = vec4(sum / 6.0, 1);
}

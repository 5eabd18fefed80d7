// Draws the picture out from a point, as at great speed.
#include "from_point"

#pragma vertex
void main() {
  place = uv;
  gl_Position = vec4(position.xy, 0, 1);
}

#pragma fragment
void main() {
  vec2 way = (vec2(_CenterX, _CenterY) - place) * _Level * 0.005;
  // Each pixel begins at another point of the way, which hides the single pictures.
  float begin = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
  vec3 sum = vec3(0);
  for (int i = 0; i < 12; ++i) sum += texture(_MainTex, place + way * (float(i) + begin)).rgb;
  result = vec4(sum / 12.0, 1);
}

// Frost on the picture: it grows from the edges towards a point.
#include "from_point"

#pragma vertex
void main() {
  place = uv;
  gl_Position = vec4(position.xy, 0, 1);
}

#pragma fragment
void main() {
  vec2 way = place - vec2(_CenterX, _CenterY);
  float turn = atan(way.y, way.x);
  float edge = length(way) * 1.5 + 0.05 * sin(turn * 11.0) + 0.03 * sin(turn * 29.0 + 1.0);
  float frost = smoothstep(1.0 - _Level, 1.35 - _Level, edge) * step(0.001, _Level);
  vec3 picture = texture(_MainTex, place + way * frost * 0.04).rgb;
  float grey = dot(picture, vec3(0.3, 0.6, 0.1));
  vec3 cold = mix(picture, vec3(grey) * vec3(0.8, 0.95, 1.1), 0.5 * clamp(_Level, 0.0, 1.0));
  result = vec4(mix(cold, vec3(0.86, 0.95, 1.0), frost * 0.8), 1);
}

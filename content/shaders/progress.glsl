// A round-ended bar that is filled from the left. _Aspect: how many times it is as wide as high.
#pragma texture _MainTex
#pragma value color _Color = 1 1 1 1
#pragma value float _Progress = 0.5
#pragma value float _Aspect = 4
#pragma queue 3000
#pragma blend alpha
#pragma cull none
#pragma depth none

varying vec4 tint;
varying vec2 place;

#pragma vertex
void main() {
  tint = color;
  place = uv;
  gl_Position = viewProjection * vec4(position, 1);
}

#pragma fragment
float Inside(vec2 at, float width) {  // of a pill from the left edge on, in heights
  vec2 middle = vec2(clamp(at.x, 0.5, max(width - 0.5, 0.5)), 0.5);
  float away = length(at - middle), soft = fwidth(away);
  return 1.0 - smoothstep(0.5 - soft, 0.5, away);
}
void main() {
  vec2 at = vec2(place.x * _Aspect, place.y);
  vec4 trough = vec4(0.169, 0.133, 0.314, Inside(at, _Aspect));
  float filled = _Progress > 0.0 ? Inside(at, max(_Aspect * _Progress, 1.0)) : 0.0;
  result = tint * vec4(mix(trough.rgb, _Color.rgb, filled * _Color.a), trough.a);
}

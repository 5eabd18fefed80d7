// Quads in front of the camera: fades, dips and flashes. _Transparency is how much they cover.
#pragma texture _MainTex
#pragma value color _Color = 1 1 1 1
#pragma value float _Transparency = 1
#pragma queue 4000
#pragma blend alpha
#pragma cull none
#pragma depth none

varying vec4 tint;
varying vec2 place;

#pragma vertex
void main() {
  tint = color * _Color;
  tint.a *= clamp(_Transparency, 0.0, 1.0);
  place = uv * _MainTex_ST.xy + _MainTex_ST.zw;
  gl_Position = viewProjection * vec4(ToWorld(position), 1);
}

#pragma fragment
void main() {
  result = tint;
#ifdef HAS_MainTex
  result *= texture(_MainTex, place);
#endif
}

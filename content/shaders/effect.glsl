// Beams, flares, tunnels and other things of light: two colours from bottom to top, or a ramp of three by the brightness of
// the texture, which may run on by itself. With _RIM_ON only the edges of a body show, like a bubble's.
#include "world"
#pragma texture _MainTex
#pragma value color _MultColor0 = 1 1 1 1      // above
#pragma value color _MultColor1 = 1 1 1 1      // below
#pragma value float _AlphaMult = 1
#pragma value vector _Scroll = 0 0 0 0         // textures a second, along x and y
#pragma keyword _RAMP_ON _RIM_ON
#pragma value color _Tex0Color0 = 1 1 1 1      // the brightest
#pragma value color _Tex0Color1 = 0.5 0.5 0.5 1
#pragma value color _Tex0Color2 = 0 0 0 1      // the darkest
#pragma queue 3000
#pragma blend alpha
#pragma cull none
#pragma depth test

varying vec4 tint;
varying vec2 place;

#pragma vertex
void main() {
  tint = color * mix(_MultColor1, _MultColor0, clamp(uv.y, 0.0, 1.0));
  tint.a *= _AlphaMult;
#ifdef _RIM_ON
  vec3 n = normalize(DirectionToWorld(normal));
  float edge = 1.0 - abs(dot(n, normalize(eye.xyz - ToWorld(position))));
  tint.a *= 0.12 + 0.88 * edge * edge;
#endif
  place = uv * _MainTex_ST.xy + _MainTex_ST.zw + _Scroll.xy * time.x;
  gl_Position = viewProjection * vec4(Bend(ToWorld(position)), 1);
}

#pragma fragment
void main() {
  vec4 picture = vec4(1);
#ifdef HAS_MainTex
  picture = texture(_MainTex, place);
#endif
#ifdef _RAMP_ON
  float t = picture.r * 2.0;
  picture.rgb = t < 1.0 ? mix(_Tex0Color2.rgb, _Tex0Color1.rgb, t) : mix(_Tex0Color1.rgb, _Tex0Color0.rgb, t - 1.0);
#endif
  result = picture * tint;
}

// Particles, trails and lines.
#include "world"
#pragma texture _MainTex
#pragma value color _Color = 1 1 1 1
#pragma each color _ParticleColor = 1 1 1 1
#pragma keyword _ROUND_ON
#pragma keyword _STAR_ON
#pragma keyword _PETAL_ON
#pragma queue 3000
#pragma blend alpha
#pragma cull none
#pragma depth test

varying vec4 tint;
varying vec2 place;

#pragma vertex
void main() {
  vec3 world = Bend(ToWorld(position));
  tint = color * _Color * _ParticleColor;
  tint.a *= 1.0 - Fog(world);
  place = uv;
  gl_Position = viewProjection * vec4(world, 1);
#if defined(_ROUND_ON) || defined(_STAR_ON) || defined(HAS_MainTex)
  // As deep as if it were a little nearer: the ground that it touches doesn't cut it in half.
  vec4 nearer = viewProjection * vec4(world + normalize(eye.xyz - world) * 0.3, 1);
  gl_Position.z = nearer.z / nearer.w * gl_Position.w;
#endif
}

#pragma fragment
void main() {
  result = tint;
#ifdef HAS_MainTex
  result *= texture(_MainTex, place * _MainTex_ST.xy + _MainTex_ST.zw);
#endif
#ifdef _ROUND_ON
  vec2 p = place * 2.0 - 1.0;
  float fromMiddle = dot(p, p);
  result.a *= clamp((1.0 - fromMiddle) * 4.0, 0.0, 1.0);
  result.rgb *= 1.0 - 0.16 * fromMiddle * fromMiddle;  // a ball
#endif
#ifdef _PETAL_ON
  vec2 q = place * 2.0 - 1.0;  // between two circles
  result.a *= clamp((1.16 - length(vec2(abs(q.x) + 0.55, q.y * 0.98))) * 9.0, 0.0, 1.0);
  result.rgb *= 1.0 - 0.1 * clamp(q.x * 9.0, 0.0, 1.0);  // a fold
#endif
#ifdef _STAR_ON
  vec2 s = place * 2.0 - 1.0;
  float fromTip = abs(fract(atan(s.x, s.y) * 0.7957747) * 2.0 - 1.0);  // of five
  result.a *= clamp((mix(0.46, 0.98, fromTip * fromTip) - length(s)) * 12.0, 0.0, 1.0);
#endif
}

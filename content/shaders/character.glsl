// Heroes, friends and raccoons: soft light, a bright rim, and the looks that the game switches on.
#include "world"
#pragma keyword _HOLOGRAM_ON _GLOW_ON
#pragma texture _MainTex
#pragma value color _Color = 1 1 1 1
#pragma value color _LightColor = 1 1 1 1   // tints the side in the sun
#pragma value color _WrapColor = 1 1 1 1    // and the one in the shade
#pragma value float _FrontMult = 1.1
#pragma value float _BackMult = 1
#pragma value color _FlashColor = 1 1 1 1
#pragma value float _FlashMult = 0
#pragma value color _RimColor = 1 0.93 0.82 0.55
#pragma value float _RimOffset = 0.55
#pragma value float _RimSmooth = 0.45

// How much of the hologram each part shows: all of it, or by the part that the mesh's corners name.
#pragma value color _MultColor0 = 0.25 0.85 1 1
#pragma value float _ItemALL = 0
#pragma value float _ItemR = 0
#pragma value float _ItemG = 0
#pragma value float _ItemB = 0
#pragma value float _Item1 = 0
#pragma value float _Item2 = 0
#pragma value float _Item3 = 0
#pragma value float _Item4 = 0
#pragma value float _Item5 = 0

// The glow of a boost: X is its strength, Y how much he flashes.
#pragma global color _GlowColor0 = 0 0 0 0
#pragma global color _GlowColor1 = 0 0 0 0
#pragma global color _GlowColor2 = 0 0 0 0
#pragma global float _GlobalGlowParametersX = 0
#pragma global float _GlobalGlowParametersY = 0

varying vec3 shade;  // with its part of the fog
#ifdef HAS_MainTex
varying vec3 haze;
varying vec2 place;
#endif

#pragma vertex
#include "surface"

float Hologram() {
  int part = int(uv2.x + 0.5);
  float items[9] = float[9](0.0, _ItemR, _ItemG, _ItemB, _Item1, _Item2, _Item3, _Item4, _Item5);
  return max(_ItemALL, items[clamp(part, 0, 8)]);
}

void main() {
  vec3 world = ToWorld(position), n = DirectionToWorld(normal);
  float sun = Sun(n);
  vec3 light = mix(vec3(0.74, 0.66, 0.86) * _WrapColor.rgb * _BackMult, vec3(1.0, 0.99, 0.94) * _LightColor.rgb * _FrontMult, sun);
  shade = color.rgb * _Color.rgb * light;
  float rim = 1.0 - max(dot(n, normalize(eye.xyz - world)), 0.0);
  rim = smoothstep(_RimOffset, _RimOffset + max(_RimSmooth, 0.01), rim);
  shade += _RimColor.rgb * _RimColor.a * rim * sun * 0.6;
#ifdef _HOLOGRAM_ON
  float lines = 0.8 + 0.2 * sin(world.y * 40.0 - time.x * 4.0);
  shade = mix(shade, _MultColor0.rgb * (0.45 + 0.4 * sun + 0.5 * rim) * lines, Hologram());
#endif
#ifdef _GLOW_ON
  shade += mix(_GlowColor0.rgb, _GlowColor1.rgb, rim) * _GlobalGlowParametersX * (0.15 + 0.6 * rim);
  shade = mix(shade, _GlowColor2.rgb, clamp(_GlobalGlowParametersY * _GlowColor2.a, 0.0, 1.0));
#endif
  Show(world);
}

#pragma fragment
#include "surface_pixels"

// Props, houses, obstacles and the road. Light and fog are worked out at the corners, so a pixel costs next to nothing.
#include "world"
#include "built"
#pragma keyword _OBSTACLE_ON _PAVEMENT_ON _BLINKING_ON _THINS_ON _OVERHEAD_ON
#pragma texture _MainTex
#pragma value color _Color = 1 1 1 1
#pragma each color _Tint = 1 1 1 1  // takes hold as far as the mesh's colours are opaque
#pragma each float _FlipX = 1
#pragma each color _FlashColor = 1 1 1 1
#pragma each float _FlashMult = 0

// Each kind of thing has its own pair: the colour of the light and that of the shade, with their strengths.
#pragma global color _LightEnv = 1 0.99 0.93 1
#pragma global color _DarkEnv = 0.70 0.66 0.86 1
#pragma global float _FrontMultEnv = 1.08
#pragma global float _BackMultEnv = 1
#pragma global color _LightObstacle = 1 0.99 0.95 1
#pragma global color _DarkObstacle = 0.78 0.70 0.88 1
#pragma global float _FrontMultObstacle = 1.2
#pragma global float _BackMultObstacle = 1
#pragma global color _LightPavement = 1 1 1 1
#pragma global color _DarkPavement = 0.80 0.78 0.92 1

varying vec3 shade;  // with its part of the fog
#ifdef _THINS_ON
varying float passed;
#endif
#ifdef HAS_MainTex
varying vec3 haze;
varying vec2 place;
#endif

#pragma vertex
#include "surface"

void main() {
  vec3 corner = vec3(position.x * _FlipX, position.yz);
  vec3 n = DirectionToWorld(vec3(normal.x * _FlipX, normal.yz));
  vec3 world = ToWorld(corner);
#if defined(_PAVEMENT_ON)
  vec3 light = mix(_DarkPavement.rgb, _LightPavement.rgb, Sun(n));
#elif defined(_OBSTACLE_ON)
  vec3 light = mix(_DarkObstacle.rgb * _BackMultObstacle, _LightObstacle.rgb * _FrontMultObstacle, Sun(n)) * Feet(world.y, 0.5);
#else
  vec3 light = mix(_DarkEnv.rgb * _BackMultEnv, _LightEnv.rgb * _FrontMultEnv, Sun(n)) * Feet(world.y, 1.0);
#endif
  vec3 surface = color.rgb * _Color.rgb * mix(vec3(1.0), _Tint.rgb, color.a);
#ifdef _BUILDER_ON
  surface = Built(surface, world);
#endif
  shade = surface * light;
#ifdef _BLINKING_ON
  shade *= 0.75 + 0.75 * step(0.5, fract(time.x * 2.0));
#endif
#ifdef _THINS_ON
  // What he has passed and stands before now hides him from the camera: it lets him be seen. Beside him nothing thins out.
  vec3 middle = ToWorld(vec3(0));
  passed = clamp((_CharacterPositionZ - middle.z - 0.5) * 0.8, 0.0, 0.8) * clamp(3.4 - 4.0 * abs(middle.x - eye.x), 0.0, 1.0);
#endif
  Show(world);
#ifdef _OVERHEAD_ON
  // What hangs across the road is gone once he has passed: on its way to the camera it would sweep over him.
  if (ToWorld(vec3(0)).z < _CharacterPositionZ + 0.3) gl_Position = vec4(0, 0, 2, 1);
#endif
}

#pragma fragment
#include "surface_pixels"

// Props, houses, obstacles and the road. Light and fog are worked out at the corners, so a pixel costs next to nothing.
#include "world"
#pragma keyword _OBSTACLE_ON _PAVEMENT_ON _BLINKING_ON
#pragma texture _MainTex
#pragma value color _Color = 1 1 1 1
#pragma each color _Tint = 1 1 1 1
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
#ifdef HAS_MainTex
varying vec3 haze;
varying vec2 place;
#endif

#pragma vertex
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
  shade = color.rgb * _Color.rgb * _Tint.rgb * light;
#ifdef _BLINKING_ON
  shade *= 0.75 + 0.75 * step(0.5, fract(time.x * 2.0));
#endif
  shade = mix(shade, _FlashColor.rgb, _FlashMult);
  world = Bend(world);
  float fog = Fog(world);
#ifdef HAS_MainTex
  place = uv * _MainTex_ST.xy + _MainTex_ST.zw;
  haze = FogColor() * fog;
  shade *= 1.0 - fog;
#else
  shade = mix(shade, FogColor(), fog);
#endif
  gl_Position = viewProjection * vec4(world, 1);
}

#pragma fragment
void main() {
#ifdef HAS_MainTex
  result = vec4(texture(_MainTex, place).rgb * shade + haze, 1);
#else
  result = vec4(shade, 1);
#endif
}

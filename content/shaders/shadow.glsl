// The shadow that a figure throws: its own mesh, pressed flat on the ground. Comes as one more material of its renderer.
#include "world"
#pragma value float _ShadowOffset = 0  // the ground's height
#pragma value float _Fade = 1
#pragma global color _GlobalShadowColor = 0.169 0.133 0.314 0.38
#pragma global vector _GlobalHeroShadowParams = 0 0 0.35 0.3  // z and w: how far a height of 1 throws it along x and z
#pragma queue 2410
#pragma blend alpha
#pragma cull none
#pragma depth test
#pragma once

varying float strength;

#pragma vertex
void main() {
  vec3 world = ToWorld(position);
  world.xz += _GlobalHeroShadowParams.zw * max(world.y - _ShadowOffset, 0.0);
  world = Bend(vec3(world.x, _ShadowOffset + 0.02, world.z));
  strength = _GlobalShadowColor.a * clamp(_Fade, 0.0, 1.0) * (1.0 - Fog(world));
  gl_Position = viewProjection * vec4(world, 1);
  gl_Position.z -= 0.0004 * gl_Position.w;
}

#pragma fragment
void main() { result = vec4(_GlobalShadowColor.rgb, strength); }

// The round shadow under everything: a disc on the ground, soft at its rim.
#include "world"
#pragma global color _GlobalShadowColor = 0.169 0.133 0.314 0.38
#pragma global vector _GlobalShadowParams = 0 0 0 0  // z and w: how far it lies beside its thing
#pragma global vector _GlobalShadowFade = 0 0 0 0    // the distance at which shadows begin to go, and the length it takes; 0: never
#pragma each float _Fade = 1
#pragma queue 2400
#pragma blend alpha
#pragma depth test

varying vec3 spot;  // place in the disc, and how dark it is

#pragma vertex
void main() {
  vec3 world = ToWorld(position);
  world.xz += _GlobalShadowParams.zw;
  world = Bend(world);
  float gone = _GlobalShadowFade.y > 0.0 ? clamp((length(world - eye.xyz) - _GlobalShadowFade.x) / _GlobalShadowFade.y, 0.0, 1.0) : 0.0;
  spot = vec3(uv * 2.0 - 1.0, _GlobalShadowColor.a * _Fade * (1.0 - gone) * (1.0 - Fog(world)));
  gl_Position = viewProjection * vec4(world, 1);
  gl_Position.z -= 0.0004 * gl_Position.w;  // in front of the ground it lies on
}

#pragma fragment
void main() {
  float inside = clamp((1.0 - dot(spot.xy, spot.xy)) * 3.0, 0.0, 1.0);
  result = vec4(_GlobalShadowColor.rgb, inside * spot.z);
}

// The town's hoops and attractions. They float in the sky, so they are neither bent nor fogged.
#include "world"
#include "built"
// A colour that replaces the mesh's own as far as it is opaque: the grey of wrecks, bare wood, undyed cloth. What was
// lighter stays a little lighter, so that stripes and doors can still be made out.
#pragma value color _Dye = 1 1 1 0
#pragma value float _Shading = 1  // 0: the same from all sides
#pragma each color _Tint = 1 1 1 1

varying vec3 shade;

#pragma vertex
void main() {
  vec3 dyed = _Dye.rgb * (0.8 + 0.26 * dot(color.rgb, vec3(0.3, 0.5, 0.2)));
  // The light comes from the viewer's upper left, however steeply he looks down.
  vec3 up = vec3(0, eyeForward.z, -eyeForward.y);
  float sun = dot(DirectionToWorld(normal), normalize(vec3(-0.4, 0, 0) + up * 0.1 - eyeForward.xyz * 0.8)) * 0.5 + 0.5;
  vec3 light = mix(vec3(0.6, 0.53, 0.78), vec3(1.08, 1.1, 1.04), sun);
  vec3 surface = mix(color.rgb, dyed, _Dye.a);
#ifdef _BUILDER_ON
  surface = Built(surface, ToWorld(position));
#endif
  shade = surface * _Tint.rgb * mix(vec3(1), light, _Shading);
  gl_Position = viewProjection * vec4(ToWorld(position), 1);
}

#pragma fragment
void main() { result = vec4(shade, 1); }

// The town's hoops and attractions. They float in the sky, so they are neither bent nor fogged.
#include "world"
#include "built"
// A colour that replaces the mesh's own as far as it is opaque: the grey of wrecks, bare wood, undyed cloth. What was
// lighter stays a little lighter, so that stripes and doors can still be made out.
#pragma value color _Dye = 1 1 1 0
#pragma value float _Shading = 1  // 0: the same from all sides
#pragma each color _Tint = 1 1 1 1
// What is torn keeps patches of its own colours. Between them it is dyed, or, in tatters, gone.
#pragma keyword _PATCHED_ON _TATTERED_ON
#pragma value float _Kept = 0.4  // the part of it that the patches are
// What is being mended keeps the same patches, but cut straight and sewn on.
#pragma keyword _SEWN_ON
#if defined(_PATCHED_ON) || defined(_TATTERED_ON)
#define TORN
varying vec3 own, spot;
#endif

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
  light = _Tint.rgb * mix(vec3(1), light, _Shading);
  shade = surface * light;
#ifdef TORN
  own = color.rgb * light;
  spot = position;
#endif
  gl_Position = viewProjection * vec4(ToWorld(position), 1);
}

#pragma fragment
#ifdef TORN
float ZigZag(float x) { return abs(fract(x) - 0.5) * 0.24; }

// Where a pixel lies in the pattern of patches; the pattern is seen from the front and a little from the right and above.
const vec3 kAside = vec3(1.35, 0, 1.08), kUp = vec3(0, 1.35, 0.61);
vec2 Place() { return vec2(dot(spot, kAside), dot(spot, kUp)) + 0.37; }

bool KeptIn(vec2 cell) { return fract(sin(dot(cell, vec2(12.9898, 78.233))) * 43758.5453) < _Kept; }

// Patches with torn edges, always at the same places of a mesh.
bool Kept() {
  vec2 p = Place();
#ifdef _SEWN_ON
  return KeptIn(floor(p));
#else
  return KeptIn(floor(p + vec2(ZigZag(p.y * 3.0), ZigZag(p.x * 3.0))));
#endif
}

#ifdef _SEWN_ON
// A row of stitches along each edge of a patch behind which there is none, as long and thick on slanted cloth.
bool Stitch() {
  vec3 n = normalize(cross(dFdx(spot), dFdy(spot)));
  vec3 x = kAside - n * dot(kAside, n), y = kUp - n * dot(kUp, n);
  vec2 scale = vec2(length(x), length(y)), p = Place(), inside = fract(p) - 0.5, toEdge = (0.5 - abs(inside)) / scale;
  float slant = abs(dot(n, cross(x, y))) / (scale.x * scale.y);
  bool aside = toEdge.x < toEdge.y;
  float along = (aside ? p.y / scale.y : p.x / scale.x) / slant;
  // Where the pattern runs into the cloth its patches are splinters, too narrow for stitches.
  if (slant < 0.4 || abs(min(toEdge.x, toEdge.y) - 0.07) > 0.022 || fract(along * 5.5) > 0.6) return false;
  return !KeptIn(floor(p) + (aside ? vec2(sign(inside.x), 0) : vec2(0, sign(inside.y))));
}
#endif
#endif

void main() {
#ifdef TORN
  if (Kept()) {
    result = vec4(own, 1);
#ifdef _SEWN_ON
    if (Stitch()) result.rgb = vec3(1, 0.957, 0.863);
#endif
    return;
  }
#endif
#ifdef _TATTERED_ON
  discard;
#endif
  result = vec4(shade, 1);
}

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
// What is being mended has its own colours in two bands around it, with a stitched edge.
#pragma keyword _SEWN_ON
#if defined(_PATCHED_ON) || defined(_TATTERED_ON)
#define TORN
varying vec3 own, ownInside, spot;
#endif

varying vec3 shade;

#pragma vertex
void main() {
  vec3 dyed = _Dye.rgb * (0.8 + 0.26 * dot(color.rgb, vec3(0.3, 0.5, 0.2)));
  // The light comes from the viewer's upper left, however steeply he looks down.
  vec3 up = vec3(0, eyeForward.z, -eyeForward.y);
  float sun = dot(DirectionToWorld(normal), normalize(vec3(-0.4, 0, 0) + up * 0.1 - eyeForward.xyz * 0.8)) * 0.5 + 0.5;
  const vec3 kShaded = vec3(0.6, 0.53, 0.78), kSunny = vec3(1.08, 1.1, 1.04);
  vec3 light = mix(kShaded, kSunny, sun);
  vec3 surface = mix(color.rgb, dyed, _Dye.a);
#ifdef _BUILDER_ON
  surface = Built(surface, ToWorld(position));
#endif
  light = _Tint.rgb * mix(vec3(1), light, _Shading);
  shade = surface * light;
#ifdef TORN
  own = color.rgb * light;
  ownInside = color.rgb * _Tint.rgb * mix(kSunny, kShaded, sun);  // that side looks the other way
  spot = position;
#endif
  gl_Position = viewProjection * vec4(ToWorld(position), 1);
}

#pragma fragment
#ifdef TORN
#ifdef _SEWN_ON
// How far inside one of the two bands a place lies; below 0 outside. At these heights few small shapes are cut.
float Inside() { return max(0.95 - spot.y, min(spot.y - 1.965, 3.47 - spot.y)); }

bool Kept() { return Inside() > 0.0; }

// A row of stitches along the edges of a band, also on slanted cloth. Level cloth has no edge.
bool Stitch(vec3 n) {
  float slope = length(n.xz);
  if (slope < 0.2 || abs(Inside() / slope - 0.07) > 0.022) return false;
  return fract(atan(spot.z, spot.x) * length(spot.xz) * 5.5) < 0.6;
}
#else
float ZigZag(float x) { return abs(fract(x) - 0.5) * 0.24; }

// From 0 to 1, by whole numbers alone: sines differ from one graphics card to the next.
float Chance(ivec2 cell) {
  uint n = uint(cell.x + 16 * cell.y) * 0x0e124103u;
  return float((n ^ n >> 15) * 0xcddfddbfu >> 8) / 16777216.0;
}

// Patches with torn edges, always at the same places of a mesh. Their pattern is seen from the front and a little from the
// right and above.
bool Kept() {
  vec2 p = vec2(dot(spot, vec3(1.35, 0, 1.08)), dot(spot, vec3(0, 1.35, 0.61))) + 0.37;
  return Chance(ivec2(floor(p + vec2(ZigZag(p.y * 3.0), ZigZag(p.x * 3.0))))) < _Kept;
}
#endif
#endif

void main() {
#ifdef TORN
#ifdef _SEWN_ON
  vec3 n = normalize(cross(dFdx(spot), dFdy(spot)));  // here, where every pixel's neighbours work it out, too
#endif
  if (Kept()) {
    result = vec4(gl_FrontFacing ? own : ownInside, 1);
#ifdef _SEWN_ON
    if (Stitch(n)) result.rgb = vec3(1, 0.957, 0.863);
#endif
    return;
  }
#endif
#ifdef _TATTERED_ON
  discard;
#endif
  result = vec4(shade, 1);
}

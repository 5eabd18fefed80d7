// Ten copies of a small mesh in one: uv2.x numbers the copies that the mesh holds, and _InstanceData places each by the three
// rows of its matrix. Copies with rows of zeros don't show.
#pragma value vector[30] _InstanceData = 0 0 0 0
#ifdef VERTEX
vec4 CopyRow(int i) { return _InstanceData(int(uv2.x + 0.5) * 3 + i); }
vec3 CopyToWorld(vec3 p) { vec4 q = vec4(p, 1); return vec3(dot(CopyRow(0), q), dot(CopyRow(1), q), dot(CopyRow(2), q)); }
vec3 CopyDirection(vec3 d) { return normalize(vec3(dot(CopyRow(0).xyz, d), dot(CopyRow(1).xyz, d), dot(CopyRow(2).xyz, d)) + 1e-6); }
#define ToWorld CopyToWorld
#define DirectionToWorld CopyDirection
#endif
#include "track"

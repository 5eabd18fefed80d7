// What everything in the world shares: its bend, its light, its fog.

// The track bends with the distance. The factor's x and y say how far it has moved aside and up at the curvature distance,
// z how far ahead of the hero the bend begins. The game's culling works out the same (engine/drawing/camera.cpp).
#pragma keyword _CURVED_BUILDER _CURVED_NONE _IGNOREFOG_ON _BUILDER_ON LOW_QUALITY
#pragma global float _OneOverWorldCurvatureDistance = 0
#pragma global vector _WorldCurvatureFactor = 0 0 0 0
#pragma global float _CharacterPositionZ = 0
#pragma global float _BuilderCurvatureXStrength = 0
#pragma global float _BuilderCurvatureZStrength = 0

// Fog: the heights between which things go from their dark feet to full light, the distance at which half of the fog is
// there, and the length over which it comes.
#pragma global vector _GlobalFogParameters = -0.13 1.45 50 80
#pragma global color _GlobalHazeColor = 1 0.953 0.839 1
#pragma global vector _GlobalBuilderFogParameters = -0.13 1.45 90 60
#pragma global color _GlobalBuilderFogColor = 1 0.953 0.839 1

#pragma global vector _SunDirection = -0.45 0.8 -0.4 0

#ifdef VERTEX
vec3 Bend(vec3 p) {
#if defined(_CURVED_BUILDER)
  vec2 d = (p.xz - eye.xz) * _OneOverWorldCurvatureDistance;
  p.y += _WorldCurvatureFactor.y * (d.x * d.x * _BuilderCurvatureXStrength + d.y * d.y * _BuilderCurvatureZStrength);
#elif !defined(_CURVED_NONE)
  float ahead = max(p.z - _CharacterPositionZ - _WorldCurvatureFactor.z, 0.0) * _OneOverWorldCurvatureDistance;
  p.xy += _WorldCurvatureFactor.xy * ahead * ahead;
#endif
  return p;
}

#ifdef _BUILDER_ON
vec4 FogParameters() { return _GlobalBuilderFogParameters; }
vec3 FogColor() { return _GlobalBuilderFogColor.rgb; }
#else
vec4 FogParameters() { return _GlobalFogParameters; }
vec3 FogColor() { return _GlobalHazeColor.rgb; }
#endif

// Stays below three quarters, so that far things keep their shape; only what is about to leave the view dissolves.
float Fog(vec3 p) {
#ifdef _IGNOREFOG_ON
  return 0.0;
#else
  vec4 fog = FogParameters();
  float distance = length(p - eye.xyz);
  float t = clamp((distance - fog.z) / max(fog.w, 0.01) + 0.5, 0.0, 1.0);
  float end = clamp((distance / eyeForward.w - 0.6) / 0.38, 0.0, 1.0);
  return max(t * t * (3.0 - 2.0 * t) * 0.75, end * end);
#endif
}

// From the side in the shade (0) to the one in the sun (1); soft, without a hard edge.
float Sun(vec3 n) { return dot(n, normalize(_SunDirection.xyz)) * 0.5 + 0.5; }

// Feet are darker and lean to violet.
vec3 Feet(float height, float strength) {
#ifdef LOW_QUALITY
  return vec3(1.0);
#endif
  vec4 fog = FogParameters();
  float t = 1.0 - sqrt(clamp((height - fog.x) / max(fog.y - fog.x, 0.01), 0.0, 1.0));
  return mix(vec3(1.0), vec3(0.68, 0.60, 0.80), t * strength);
}
#endif

// For the vertex part of whatever is lit at its corners: set shade, then Show() adds the flash of a hit, bends the place with
// the track and mixes in the fog. The pixels are those of "surface_pixels".
void Show(vec3 world) {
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

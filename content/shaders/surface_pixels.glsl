// The fragment part for "surface": the pixels only take the texture.
#ifdef _THINS_ON
// Which pixels of each four by four go first when something thins out, from 0 to 1.
float Two(vec2 p) { return fract(p.x * 0.5 + p.y * p.y * 0.75); }
float Weave(vec2 p) { return Two(floor(p * 0.5)) * 0.25 + Two(floor(p)); }
#endif

void main() {
#ifdef _THINS_ON
  if (passed > Weave(gl_FragCoord.xy)) discard;
#endif
#ifdef HAS_MainTex
  result = vec4(texture(_MainTex, place).rgb * shade + haze, 1);
#else
  result = vec4(shade, 1);
#endif
}

// The fragment part for "surface": the pixels only take the texture.
void main() {
#ifdef HAS_MainTex
  result = vec4(texture(_MainTex, place).rgb * shade + haze, 1);
#else
  result = vec4(shade, 1);
#endif
#ifdef _THINS_ON
  result.a -= passed;
#endif
}

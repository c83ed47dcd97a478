// Turns the studio's light into a picture of half the size, with a soft glow around its outline that sets dark hulls off from a dark card.
#pragma pass Combine cull=off depth=off
#include "Include/FullScreen.glsl"

uniform float _Exposure = 1.0;
uniform vec4 _OutlineColor;
// the source, blurred; only its coverage counts
uniform sampler2D _BlurTex;
// 1 for a close-up, which the edge of the picture cuts off
uniform float _FadesAtSides;

#ifdef FRAGMENT
vec3 shown(vec3 light) {
    vec3 x = light * _Exposure;
    return pow(clamp(x * (2.51 * x + 0.03) / (x * (2.43 * x + 0.59) + 0.14), 0.0, 1.0), vec3(1.0 / 2.2));
}

void main() {
    compileOnce();

    // Each texel is converted to screen colours before the four are mixed; otherwise one bright glint would make its whole pixel white.
    vec4 thing = vec4(0.0);
    for (int i = 0; i < 4; i++) {
        vec4 texel = texture(_Source, vUv + (vec2(i & 1, i >> 1) - 0.5) * _SourceTexel);
        thing += vec4(shown(texel.rgb / max(texel.a, 0.001)), 1.0) * sat(texel.a) / 4.0;
    }

    // At the very edge the blurred coverage is a half; from there the glow fades outwards.
    float near = sat(texture(_BlurTex, vUv).a * 1.6);
    float glow = near * _OutlineColor.a * (1.0 - thing.a), alpha = thing.a + glow;
    oColor = vec4(alpha > 0.001 ? (thing.rgb + _OutlineColor.rgb * glow) / alpha : _OutlineColor.rgb, alpha);
    oColor.a *= 1.0 - _FadesAtSides * ramp(0.36, 0.5, abs(vUv.x - 0.5));
}
#endif

// From light to screen colours.
#pragma pass Film cull=off depth=off
#pragma keywords BLOOM LENS
#include "Include/FullScreen.glsl"

uniform sampler2D _BloomLight;
uniform vec3 _Gain, _Lift;
// saturation, contrast, bloom
uniform vec3 _Grade;
// colour, strength
uniform vec4 _Vignette;
// distortion, colour fringe, wobble
uniform vec3 _LensEffects;

#ifdef FRAGMENT
// A fitted film curve between two matrices, which keeps bright colours from turning neon.
vec3 film(vec3 x) {
    x = mat3(0.59719, 0.07600, 0.02840, 0.35458, 0.90834, 0.13383, 0.04823, 0.01566, 0.83777) * x;
    x = (x * (x + 0.0245786) - 0.000090537) / (x * (0.983729 * x + 0.4329510) + 0.238081);
    return clamp(mat3(1.60475, -0.10208, -0.00327, -0.53108, 1.10813, -0.07276, -0.07367, -0.00605, 1.07602) * x, 0.0, 1.0);
}

void main() {
    compileOnce();
    vec2 uv = vUv, fromMiddle = vUv - 0.5;
    float outwards = dot(fromMiddle, fromMiddle);
#ifdef LENS
    uv -= fromMiddle * _LensEffects.x * (0.5 - outwards);
    uv += sin(vUv.yx * vec2(17.0, 23.0) + _Time * vec2(1.7, 1.3)) * 0.003 * _LensEffects.z * ramp(0.5, 0.4, abs(fromMiddle.x));
    vec2 fringe = fromMiddle * outwards * 0.03 * _LensEffects.y;
    vec4 light = texture(_Source, uv);
    light.rb = vec2(texture(_Source, uv - fringe).r, texture(_Source, uv + fringe).b);
#else
    vec4 light = texture(_Source, uv);
#endif
    vec3 c = light.rgb;
#ifdef BLOOM
    c += texture(_BloomLight, uv).rgb * _Grade.z;
#endif
    c = mix(c * _Gain * 1.6, _Vignette.rgb, _Vignette.a * ramp(0.12, 0.75, outwards * 1.9));

    // A tenth towards grey brings back colours that the screen cannot show and whose edges would look hard.
    c = film(mix(vec3(luminance(c)), c, 0.9));
    c = mix(c * 12.92, 1.055 * pow(c, vec3(1.0 / 2.4)) - 0.055, step(0.0031308, c));
    c = mix(vec3(dot(c, vec3(0.3, 0.59, 0.11))), c, _Grade.x);
    c = (c - 0.5) * _Grade.y + 0.5 + _Lift;

    // Half a step of noise hides the bands in the sky.
    float noise = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
    oColor = vec4(c + (noise - 0.5) / 255.0, sat(light.a));
}
#endif

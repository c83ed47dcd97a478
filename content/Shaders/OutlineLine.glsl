// Lays the picture of outlined ships over the world: a dim body, and a bright line around it.
#pragma pass Overlay cull=off depth=off blend=alpha
#include "Include/FullScreen.glsl"

uniform float _Emission = 1.0;

#ifdef FRAGMENT
void main() {
    const float LINE_WIDTH = 1.5 / 1080.0;
    vec4 body = texture(_Source, vUv), around = body;
    vec2 reach = max(LINE_WIDTH, _SourceTexel.y) * vec2(_SourceTexel.x / _SourceTexel.y, 1.0);
    for (int i = 0; i < 8; i++) {
        float angle = float(i) * PI / 4.0;
        vec4 near = texture(_Source, vUv + vec2(cos(angle), sin(angle)) * reach);
        if (near.a > around.a) around = near;
    }
    if (around.a < 0.004) discard;

    vec3 hue = around.rgb / max(max(around.r, around.g), max(around.b, 0.001));
    float inside = body.a / around.a;
    oColor = vec4(mix(hue * 1.5, body.rgb / max(body.a, 0.001) * 0.46, inside) * _Emission, around.a * mix(1.0, 0.74, inside));
}
#endif

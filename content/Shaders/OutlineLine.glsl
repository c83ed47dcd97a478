// Draws the picture of outlined ships over the world: a bright line around each, and a dim rim inside it that leaves the middle of a hull
// clear. A distant ship is all rim, which keeps it easy to find.
#pragma pass Overlay cull=off depth=off blend=alpha
#include "Include/FullScreen.glsl"

uniform float _Emission = 1.0;

#ifdef FRAGMENT
vec4 beside(int side, float distance) {
    float angle = float(side) * PI / 4.0;
    return textureLod(_Source, vUv + vec2(cos(angle) * _SourceTexel.x / _SourceTexel.y, sin(angle)) * distance, 0.0);
}

void main() {
    const float LINE_WIDTH = 1.5 / 1080.0, RIM_WIDTH = 14.0 / 1080.0;
    vec4 body = texture(_Source, vUv), around = body;
    for (int i = 0; i < 8; i++) {
        vec4 near = beside(i, max(LINE_WIDTH, _SourceTexel.y));
        if (near.a > around.a) around = near;
    }
    if (around.a < 0.004) discard;

    float rim = 0.0;
    if (body.a > 0.0)
        for (int i = 0; i < 8; i++) rim += max(1.0 - beside(i, RIM_WIDTH).a / body.a, 0.0) / 8.0;

    vec3 hue = around.rgb / max(max(around.r, around.g), max(around.b, 0.001));
    float inside = body.a / around.a;
    float cover = mix(1.0, mix(0.1, 0.74, min(rim * 1.5, 1.0)), inside);
    oColor = vec4(mix(hue * 1.5, body.rgb / max(body.a, 0.001) * 0.46, inside) * _Emission, around.a * cover);
}
#endif

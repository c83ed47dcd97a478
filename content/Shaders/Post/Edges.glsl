// Smooths jagged edges by blending along them (FXAA).
#pragma pass Edges cull=off depth=off
#include "Include/FullScreen.glsl"

#ifdef FRAGMENT
float brightness(vec4 c) { return dot(c.rgb, vec3(0.299, 0.587, 0.114)); }

vec4 read(vec2 offset) { return textureLod(_Source, vUv + offset * _SourceTexel, 0.0); }

void main() {
    compileOnce();
    oColor = read(vec2(0.0));
    float nw = brightness(read(vec2(-0.5, 0.5))), ne = brightness(read(vec2(0.5, 0.5))), middle = brightness(oColor);
    float sw = brightness(read(vec2(-0.5, -0.5))), se = brightness(read(vec2(0.5, -0.5)));
    float low = min(middle, min(min(nw, ne), min(sw, se))), high = max(middle, max(max(nw, ne), max(sw, se)));
    if (high - low < max(0.04, high * 0.11)) return;

    vec2 along = vec2((nw + ne) - (sw + se), (nw + sw) - (ne + se));
    along = clamp(along / (min(abs(along.x), abs(along.y)) + max((nw + ne + sw + se) * 0.03125, 0.0078)), -8.0, 8.0);
    vec4 narrow = 0.5 * (read(along / -6.0) + read(along / 6.0));
    vec4 wide = narrow * 0.5 + 0.25 * (read(along * -0.5) + read(along * 0.5));
    oColor = brightness(wide) < low || brightness(wide) > high ? narrow : wide;
}
#endif

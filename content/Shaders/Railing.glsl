// Posts and three wires on a transparent strip.
#pragma pass Forward cull=off blend=alpha depth=test
#pragma queue Transparent
#include "Include/ModelVertex.glsl"

uniform float _Scorch;
uniform float _Opacity = 1.0;

#ifdef FRAGMENT
void main() {
    const float POST_GAP = 1.7;
    float along = surfacePlace().x, rise = vKind.y;
    float posts = line(abs(fract(along / POST_GAP) - 0.5) * POST_GAP, 0.06, max(fwidth(along), 0.004));
    float wires = step(0.15, rise) * line(abs(fract(rise * 3.1 + 0.5) - 0.5) / 3.1, 0.04, max(fwidth(rise), 0.002));
    vec3 light = _SunColor * 0.4 * shadow(vPosition, _SunDirection) + ambient(vec3(0.0, 0.4, 0.0));
    oColor = finish(vColor * (1.0 - 0.85 * _Scorch) * light, vPosition, max(posts, wires) * _Opacity);
}
#endif

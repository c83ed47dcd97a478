// Trees and boulders. Holes near the outline and dark gaps turn a ragged ball into a crown.
#pragma pass Forward
#pragma pass Shadow cull=off
#define SWAYS
#include "Include/ModelVertex.glsl"

uniform float _Snow;

#ifdef FRAGMENT
// as in the enum Surface
const int LEAVES = 9, STONE = 10;

void main() {
#ifndef PASS_SHADOW
    int kind = int(vKind.x + 0.5);
    vec3 p = vLocal * NATURE, n = normalize(vNormal), albedo = vColor;
    // From above and from the side, each seen where the surface faces it, or the leaves would be drawn out into brush strokes.
    vec4 above = texture(_SurfaceNoise, p.xz * 0.11), aside = texture(_SurfaceNoise, vec2(abs(n.x) > abs(n.z) ? p.z : p.x, p.y) * 0.11 + 0.4);
    float up = ramp(0.3, 0.8, abs(n.y)), near = sat(1.6 - length(fwidth(p)) * 1.1);
    float leaf = mix(aside.r, above.r, up), twig = mix(aside.g, above.g, up);
    vec3 through = vec3(0.0), face = cross(dFdx(vPosition), dFdy(vPosition));

    if (kind == LEAVES) {
        // Boughs, and on them twigs, which tear the outline.
        float facing = abs(dot(n, normalize(_CameraPosition - vPosition)));
        if (leaf * 0.7 + twig * 0.3 < (0.76 - 0.8 * facing) * near) discard;
        albedo *= mix(1.0, (0.3 + 1.3 * ramp(0.35, 0.65, leaf)) * (0.3 + 1.8 * ramp(0.3, 0.7, twig)), 0.45 + 0.55 * near);
        n = normalize(n + (vec3(above.r + above.g, leaf + twig, aside.r + aside.g) - 1.0) * 1.5 * near);
        through = albedo * _SunColor * 0.12;
    } else if (kind == STONE) {
        // Weathered faces, with lichen in patches.
        albedo *= (0.2 + 0.8 * leaf + 0.8 * twig) * mix(1.0, 0.7, near * ramp(0.7, 0.95, above.a));
        albedo *= mix(0.4, 1.0, ramp(0.02, 0.2, vPosition.y));
        vec3 grain = vec3(above.r + above.g, leaf + twig, aside.r + aside.g) - 1.0;
        n = normalize(n + face * sign(dot(face, n)) * 0.5 / max(length(face), 1e-12) + grain * 1.6 * near);
    }

    albedo = mix(albedo, vec3(0.6, 0.63, 0.68), max(_Snow, _SnowCover) * ramp(0.62, 0.9, n.y + leaf - 0.5));
    oColor = finish(lit(albedo, vPosition, n, 1.0, 0.0, 1.0 + hillsideLight()) + through, vPosition, 1.0);
#endif
}
#endif

// Trees and boulders. Each crown is a ball inside its triangles; leaves break up its outline and let light through.
#pragma pass Forward
#pragma pass Shadow cull=off
#define SWAYS
#include "Include/ModelVertex.glsl"

uniform float _Snow;

#ifdef FRAGMENT
// as in the enum Surface
const int LEAVES = 9, STONE = 10, CROWN = 19;

// how much wider the triangles of a crown are than the crown
const float HULL = 1.22;

// Leaves on a ball, seen where the line of sight enters it.
vec3 crown(vec3 albedo, out vec3 n) {
    // The crown's width and height follow from how fast the position in it changes.
    vec3 inside = vNormal * HULL, stride = fwidth(vLocal), change = max(fwidth(inside), vec3(1e-9));
    vec3 size = vec2((stride.x + stride.z) / (change.x + change.z), stride.y / change.y).xyx;
    vec3 view = normalize(_CameraPosition - vPosition), way = normalize(view / size);
    float along = dot(inside, way), deep = 1.0 - dot(inside, inside) + along * along, depth = sqrt(max(deep, 0.0));
    vec3 hit = inside + way * (depth - along), p = (vLocal + (hit - inside) * size) * NATURE;
    n = normalize(hit / size);

    float pixel = length(stride) * NATURE, near = sat(1.6 - pixel * 1.1);
    vec2 place = abs(n.y) > 0.7 ? p.xz : abs(n.x) > abs(n.z) ? p.zy : p.xy;
    vec4 coarse = textureLod(_SurfaceNoise, place * 0.09, log2(pixel * 12.0));
    vec4 fine = textureLod(_SurfaceNoise, place * 0.27 + 0.4, log2(pixel * 35.0));
    // Boughs reach out unevenly, and twigs fray them; less so on slender trees, which would fall apart.
    float bough = ramp(0.3, 0.7, coarse.r), twig = ramp(0.3, 0.7, 0.6 * fine.r + 0.4 * fine.g);
    float slender = min(1.0, 2.0 * size.x / size.y), edge = 1.0 - slender * (0.38 * (1.0 - bough) + 0.28 * (1.0 - twig));
    if (deep < 1.0 - edge * edge) discard;

    n = normalize(n + (vec3(coarse.r + fine.g, fine.r + coarse.g, fine.r + fine.g) - 1.0) * 1.8 * near);
    return albedo * mix(1.0, (0.4 + 1.1 * bough) * (0.25 + 1.5 * twig), 0.45 + 0.55 * near) * (0.85 + 0.35 * hit.y);
}

void main() {
#ifndef PASS_SHADOW
    int kind = int(vKind.x + 0.5);
    if (kind == CROWN) {
        vec3 n, albedo = crown(vColor, n), view = normalize(vPosition - _CameraPosition);
        albedo = mix(albedo, vec3(0.6, 0.63, 0.68), max(_Snow, _SnowCover) * ramp(0.5, 0.8, n.y));
        vec3 through = albedo * _SunColor * (0.12 + 0.5 * sq(sq(sat(dot(view, _SunDirection)))));
        oColor = finish(lit(albedo, vPosition, n, 1.0, 0.0, 1.0 + hillsideLight()) + through, vPosition, 1.0);
        return;
    }
    vec3 p = vLocal * NATURE, n = normalize(vNormal), albedo = vColor;
    // Projected from above and from the side, depending on where the surface faces; otherwise the leaves would be stretched into brush
    // strokes.
    vec4 above = texture(_SurfaceNoise, p.xz * 0.11), aside = texture(_SurfaceNoise, vec2(abs(n.x) > abs(n.z) ? p.z : p.x, p.y) * 0.11 + 0.4);
    float up = ramp(0.3, 0.8, abs(n.y)), near = sat(1.6 - length(fwidth(p)) * 1.1);
    float leaf = mix(aside.r, above.r, up), twig = mix(aside.g, above.g, up);
    vec3 through = vec3(0.0), face = cross(dFdx(vPosition), dFdy(vPosition));

    if (kind == LEAVES) {
        // Boughs with twigs, which break up the outline.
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

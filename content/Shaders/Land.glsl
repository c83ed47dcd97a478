// The ground of islands. Its colour follows height and slope, disturbed by noise: sand, grass, rock, snow, a dark wet edge.
// Vertex colour: red is how much sky the place sees, green how thickly trees grow on it.
#pragma pass Forward
#pragma pass Shadow cull=off
#pragma pass Mirror
#include "Include/ModelVertex.glsl"

uniform vec3 _Sand, _Grass, _DryGrass, _Rock;
// strata, growth on rock, fields, snow
uniform vec4 _Cover;
// rg: slopes, b: how light, a: 0 in cracks
uniform sampler2D _Stone;

#ifdef FRAGMENT
// Broken rock, projected along the axis that the ground faces and blended only where two projections meet: xyz is the slope, w the
// lightness. The level is that of a tile one metre wide.
vec4 stone(vec3 q, vec3 facing, float size, float level) {
    level -= log2(size);
    vec4 sum = vec4(0.0);
    q /= size;
    if (facing.x > 0.0) {
        vec4 east = textureLod(_Stone, q.zy, level);
        sum += facing.x * vec4(0.0, 0.5 - east.gr, east.b * (0.5 + 0.5 * east.a));
    }
    if (facing.y > 0.0) {
        vec4 top = textureLod(_Stone, q.xz, level);
        sum += facing.y * vec4(0.5 - top.r, 0.0, 0.5 - top.g, top.b * (0.5 + 0.5 * top.a));
    }
    if (facing.z > 0.0) {
        vec4 north = textureLod(_Stone, q.xy, level);
        sum += facing.z * vec4(0.5 - north.rg, 0.0, north.b * (0.5 + 0.5 * north.a));
    }
    return sum;
}

// Hedges, with pasture, corn and stubble between them.
vec3 fields(vec3 grass, vec2 p, float noise, float pixel) {
    vec2 q = mat2(0.94, 0.34, -0.34, 0.94) * p / vec2(120.0, 85.0);
    q += 0.22 * vec2(sin(q.y * 2.1), sin(q.x * 1.7));
    vec2 toHedge = (0.5 - abs(fract(q) - 0.5)) * vec2(120.0, 85.0);
    float tone = hash(floor(q));
    vec3 crop = tone < 0.4 ? grass : tone < 0.62 ? vec3(0.27, 0.2, 0.06) : tone < 0.82 ? vec3(0.06, 0.13, 0.02) : vec3(0.13, 0.085, 0.05);
    float rows = 1.0 + 0.2 * sin((tone > 0.7 ? p.x : p.y) * 1.1) * ramp(2.5, 0.8, pixel) * step(0.4, tone);
    return mix(grass * 0.3, crop * rows * (0.8 + 0.4 * noise), ramp(1.2, 3.0 + pixel, min(toHedge.x, toHedge.y) + noise));
}

void main() {
#ifndef PASS_SHADOW
    vec2 p = vPosition.xz * NATURE;
    float y = vPosition.y * NATURE;
    vec3 n = normalize(vNormal);
    float slope = 1.0 - n.y;
    vec4 broad = texture(_SurfaceNoise, p * 0.0031), middle = texture(_SurfaceNoise, p * 0.021 + 0.2);

    // In a sharp gully the smooth normal is far off the triangle's own, which corrects it more the greater the difference.
    vec3 upright = cross(dFdx(vPosition), dFdy(vPosition));
    upright *= sign(dot(upright, n)) / max(length(upright), 1e-12);
    vec3 facing = n + upright * mix(4.0, 0.4, ramp(0.6, 0.95, dot(upright, n)));
    facing *= facing;
    facing = max(facing - max(facing.x, max(facing.y, facing.z)) + 0.25, 0.0);
    facing /= facing.x + facing.y + facing.z;
    vec2 shift = 45.0 * sin(p * mat2(0.0023, 0.0019, -0.0021, 0.0026)) + 7.0 * sin(p.yx * 0.011);
    vec3 at = vec3(p.x, y, p.y), across = dFdx(at), up = dFdy(at);
    // Between the longer and the shorter side of the area that a pixel covers; otherwise walls at a flat angle would blur.
    vec2 sides = vec2(dot(across, across), dot(up, up)) + 1e-12;
    float longer = max(sides.x, sides.y), shorter = min(sides.x, sides.y), level = 0.375 * log2(longer) + 0.125 * log2(shorter) + 9.0;
    // Plants on a wall are projected along the wall's own axis too; otherwise they would run down it in smears.
    vec2 bed = facing.y > 0.5 ? p : facing.x > facing.z ? vec2(p.y, y) : vec2(p.x, y);
    // Different places use different parts of the tile; otherwise its repetition would make the grass look like cloth.
    float part = 7.0 * middle.r + 11.0 * broad.r;
    vec2 turf = bed * 0.043, here = sin(floor(part) * vec2(3.0, 7.0)), next = sin((floor(part) + 1.0) * vec2(3.0, 7.0));
    vec4 fine = textureLod(_SurfaceNoise, turf + here, level - 5.5);
    fine = mix(fine, textureLod(_SurfaceNoise, turf + next, level - 5.5), ramp(0.2, 0.8, fract(part)));
    // The pattern is skewed differently from place to place and for each size, or the tiles would show; skewing it more would stretch
    // the rock into swirls. Level and green ground skips these texture reads.
    vec4 mass = vec4(0.0, 0.0, 0.0, 0.39), face = mass, grit = mass, tufts = vec4(0.5), crowns = tufts;
    if (slope > 0.03) face = stone(at + vec3(0.17 * y, shift.y, 0.17 * y), facing, 41.0, level);
    float rocky = ramp(0.25, 0.32, slope + (middle.r - 0.5) * 0.3 + (face.w - 0.39) * 0.4);
    if (rocky > 0.0) {
        mass = stone(at + vec3(0.0, shift.x, 0.0), facing, 173.0, level);
        grit = stone(at, facing, 8.3, level);
    }
    if (rocky < 1.0 || _Cover.y > 0.0) {
        tufts = textureLod(_SurfaceNoise, mat2(0.8, 0.6, -0.6, 0.8) * bed * 0.083 + 0.4 * middle.rb, level - 4.6);
        crowns = textureLod(_Stone, p / 58.0 + fine.rg * 0.05, level - 5.9);
    }

    // Chalk is soft: rain has worn away its blocks and cracks, with which it would look like marble.
    float worn = 0.75 * ramp(0.3, 0.6, _Rock.g);
    vec2 blocks = mix(vec2(mass.w, face.w), vec2(0.42), worn);
    vec3 rock = _Rock * (0.25 + 1.25 * blocks.x) * (0.2 + 1.4 * blocks.y) * mix(0.45 + 1.7 * grit.w, 1.2, 0.6 * worn);
    // Water has left dark streaks on the walls, and lichen grows in patches. Streaks narrower than a metre would look like smears.
    float streak = textureLod(_SurfaceNoise, vec2(p.x + p.y, y * 0.12) * 0.017, max(level - 6.9, 3.0)).r;
    rock *= mix(0.72 + 0.56 * ramp(0.3, 0.65, streak), 1.0, worn);
    rock *= mix(vec3(0.92, 1.0, 1.04), vec3(1.14, 1.02, 0.84), ramp(0.35, 0.65, broad.r));

    // Hard bands stand out from the softer ones. Each has its own thickness, and all dip gently.
    float layer = y * 0.14 + 0.9 * sin(y * 0.11) + shift.x * 0.04 + middle.r, band = hash(vec2(floor(layer), 3.0));
    float edge = ramp(0.0, 0.25, fract(layer)) * ramp(1.0, 0.9, fract(layer));
    rock *= mix(1.0, (0.75 + 0.42 * band) * (1.0 - 0.45 * band * band * (1.0 - edge)), _Cover.x);
    // Thin layers within them, interrupted by blocks: each has a lit edge with a dark joint under it.
    float thin = fract(y * 0.33 + 0.7 * sin(y * 0.29 + 2.0 * broad.r) + 0.1 * shift.x + 3.0 * broad.r + 0.25 * face.w);
    // Rock breaks along planes, and only the swell rounds it.
    float sharp = step(0.0, y);
    float shown = ramp(4.0, 0.25, longer) * ramp(0.3, 0.5, face.w * 0.6 + mass.w * 0.4) * (0.4 + 0.6 * band) * (1.0 - 0.5 * worn);
    float lip = ramp(0.5, 0.85, thin) * ramp(1.0, 0.93, thin) * shown, joint = ramp(0.2, 0.04, thin) * shown;
    rock *= 1.0 - 0.5 * _Cover.x * joint * sharp;

    vec3 sand = _Sand * (0.85 + 0.3 * middle.r) * (0.93 + 0.14 * fine.g);
    // Hollows keep their water and stay green; on ridges and slopes the soil shows.
    float dry = ramp(0.3, 0.7, broad.r * 0.5 + middle.r * 0.5 + 1.2 * (vColor.r - 0.92));
    vec3 grass = mix(_Grass, _DryGrass, dry) * (0.3 + 0.7 * fine.r + 0.7 * fine.g);
    float bare = ramp(0.5, 0.7, fine.r * 0.6 + 0.4 * tufts.g + 1.2 * slope) * (0.3 + 0.7 * dry);
    grass = mix(grass, mix(_DryGrass, _Rock, 0.5) * (0.4 + 0.8 * tufts.g), 0.7 * bare);
    // Scrub grows in patches of low bushes.
    float scrub = ramp(0.46, 0.58, tufts.g * 0.4 + middle.r * 0.35 + fine.r * 0.25);
    grass = mix(grass, _Grass * (0.4 + 0.9 * tufts.r), scrub * 0.75);
    // Between the trees stands a thicket: round crowns with dark gaps.
    float thicket = ramp(0.12, 0.4, vColor.g + (crowns.b - 0.5) * 0.6);
    vec3 leaves = mix(_Grass, _DryGrass, 0.2) * (0.5 + 2.4 * crowns.b * crowns.b) * (0.7 + 0.3 * crowns.a) * (0.6 + 0.7 * fine.r);
    grass = mix(grass, leaves, thicket);

    rock = mix(rock, grass * 0.55, _Cover.y * ramp(0.42, 0.58, face.w * 0.55 + streak * 0.45 + 0.25 * n.y) * ramp(3.0, 12.0, y));
    if (_Cover.z > 0.0)
        grass = mix(grass, fields(grass, p, fine.r, length(fwidth(p))), _Cover.z * ramp(0.1, 0.03, slope) * (1.0 - sat(vColor.g * 2.0)) * ramp(12.0, 30.0, y));

    vec3 albedo = mix(mix(sand, grass, ramp(2.8, 4.2, y + (middle.r - 0.5) * 5.0 + (fine.r - 0.5) * 2.0)), rock, rocky);
    float snow = max(_Cover.w, _SnowCover) * ramp(0.42, 0.34, slope + (face.w - 0.39) * 0.35 - 0.3 * face.y) * ramp(2.0, 14.0, y + (middle.r - 0.5) * 24.0);
    albedo = mix(albedo, vec3(0.62, 0.65, 0.7), snow);
    albedo *= mix(0.45, 1.0, max(ramp(0.1, 1.3, y + middle.r - 0.5), ramp(-6.0, -40.0, y)));

    vec3 soil = vec3(middle.r - 0.5, 0.0, fine.r - 0.5) * 0.5 + vec3(tufts.r - 0.5, 0.0, tufts.g - 0.5) * scrub
        + vec3(0.5 - crowns.r, 0.0, 0.5 - crowns.g) * 1.2 * thicket;
    vec3 cleaved = (mass.xyz * 1.3 + face.xyz * 1.5 + grit.xyz) * mix(0.7, 1.0, sharp) * (1.0 - 0.7 * worn);
    cleaved.y += _Cover.x * (lip - joint) * sharp;
    vec3 bumps = mix(soil, cleaved, rocky);
    n = normalize(mix(n, upright, 0.5 * rocky * sharp));
    // At the foot of a wall, the rock that hides the sky reflects light instead.
    float walled = max(rocky, sat(2.0 - 2.2 * vColor.r));
    float open = mix(vColor.r, 1.0, 0.45 * walled) * (1.0 + (1.0 - snow) * max(walled * (_WallLight + 0.5 * _NightLightsIntensity), hillsideLight()));
#ifdef UNDER_WATER
    // For submarines that pass a reef: weed grows on its ledges, and below each edge it is dark. All of it is duller than the same stone in
    // the air.
    float reef = ramp(-2.0, -9.0, y), stones = mix(0.39, 0.5 * (mass.w + face.w), rocky);
    float ledge = fract(y * 0.085 + 0.7 * sin(y * 0.06 + shift.x * 0.1) + 1.6 * broad.r + 0.3 * middle.r + 0.6 * stones);
    float broken = reef * ramp(0.3, 0.42, stones);
    float tread = ramp(0.5, 0.0, ledge) * broken, cleft = ramp(0.6, 0.85, ledge) * ramp(1.0, 0.9, ledge) * broken;
    float weed = ramp(0.385, 0.52, stones + 0.1 * tread + 0.16 * (fine.r - 0.5));
    albedo = mix(albedo * mix(1.0, 0.6, reef), vec3(0.05, 0.064, 0.026) * (0.4 + fine.r), 0.85 * weed * reef) * (1.0 - 0.6 * cleft);
    albedo = max(albedo - 0.05 * reef, -0.06);
    bumps.y += 0.9 * tread - 0.6 * cleft;
#endif
    // Faces that point down in a crack face other rock and not the sea, whose light would run through a shaded wall in blue veins.
    open *= 1.0 - 0.6 * rocky * sat(-bumps.y);
    oColor = finish(lit(albedo, vPosition, normalize(n + bumps * (1.0 - 0.7 * snow)), 1.0, 0.0, open), vPosition, 1.0);
#endif
}
#endif

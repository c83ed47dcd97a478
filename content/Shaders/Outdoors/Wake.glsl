// Wakes, added into the sea's marks. r: foam, g: milky water, b: height.
#pragma pass Marks cull=off blend=add depth=off
#include "Include/Lighting.glsl"

// 1 where the picture has no shadows. Such a sea has no use for heights either, so b below 0 then says how much a hull darkens the water.
uniform float _HullShade;

varying vec2 vWorld;
// metres behind the bow, metres off the track, -1 to 1 across the ribbon, strength
varying vec4 vPlace;
// length, half beam, speed from 0 to about 1, metres along the ship's track, to which the pattern is fixed
varying vec4 vHull;

#ifdef VERTEX
void main() {
    vWorld = aPosition.xz;
    vPlace = aUv1;
    vHull = aTangent;
    gl_Position = _ViewProjection * vec4(aPosition, 1.0);
}
#else
void main() {
    // Everything is scaled to a hull 136 m long, so that a boat's wake is a small copy of a ship's.
    const float L = 136.0;
    float scale = L / vHull.x, s = vPlace.x * scale, off = abs(vPlace.y) * scale, halfBeam = vHull.y * scale, speed = vHull.z;
    // Foam is stretched along the wake. Several sizes at different angles never line up.
    vec2 water = vec2(vPlace.y, vHull.w * 0.45);
    float broad = texture(_SurfaceNoise, mat2(0.80, 0.60, -0.60, 0.80) * water * 0.043).r;
    float coarse = (texture(_SurfaceNoise, water * 0.113 + 0.7).r + broad - 1.0) * 0.8 + 0.5;
    float fine = texture(_SurfaceNoise, mat2(0.88, -0.47, 0.47, 0.88) * water * 0.29 + 0.4).r;
    float along = s / L, hull = along < 1.0 ? halfBeam * pow(sat(along / 0.42), 0.62) : 0.0;

    // along the hull's side
    float reach = 1.0 + speed * (2.2 + 5.0 * sat(along)) * (0.3 + 1.3 * coarse), gap = length(vec2(max(off - hull, 0.0), min(s, 0.0)));
    float beside = ramp(1.04, 0.98, along);
    float foam = exp(-gap / reach) * (0.40 + speed * (0.80 * exp(-max(along, 0.0) * 5.0) + 0.8)) * beside;
    float milk = exp(-gap / (reach * 2.2)) * 0.5 * speed * beside;

    // the two arms of the bow wave, and patches between them and the hull
    float behind = max(s, 0.0), started = ramp(-4.0, 2.0, s) * speed;
    float arm = halfBeam * 0.30 + behind * 0.22 + halfBeam * 0.9 * (1.0 - exp(-behind / (halfBeam * 2.0)));
    arm += 4.0 * (coarse - 0.5) * sat(s / 40.0);
    float onArm = exp(-sq((off - arm) / (1.2 + behind * 0.034))) * started;
    foam += onArm * (1.25 * exp(-behind / (L * 0.7)) + (0.2 + 0.8 * broad) * exp(-behind / (L * 1.5)));
    milk += onArm * exp(-behind / (L * 0.7)) * 0.8;
    foam += started * 0.7 * ramp(arm, arm * 0.5, off) * exp(-behind / (L * 0.9)) * ramp(0.30, 0.80, fine * 0.5 + coarse * 0.5);

    // churned water astern; the milky water is more than twice as wide as the foam, or the wake would end like a wall
    float astern = max(s - L * 0.97, 0.0), churned = ramp(0.0, 4.0, astern) * speed;
    float width = max(halfBeam * 0.86 + astern * 0.050 + (4.5 * (coarse - 0.5) + 3.0 * (fine - 0.5)) * (0.4 + sat(astern / 60.0)), 1.0);
    float core = ramp(width * 1.75, width * 0.30, off), edge = exp(-sq((off - width * 0.92) / (0.8 + astern * 0.018)));
    // The screws stretch it into streaks, with gaps that open over time.
    float streaks = texture(_SurfaceNoise, vec2(vPlace.y * scale / width * 0.045, vHull.w * 0.017)).b;
    float open = ramp(0.0, L * 2.0, astern);
    float whole = ramp(0.62 * open - 0.35, 0.62 * open + 0.35, streaks * 0.5 + coarse * 0.3 + fine * 0.2);
    foam += churned * core * (0.6 * exp(-astern / (L * 0.6)) + 0.95 * exp(-astern / (L * 2.4)) * whole);
    foam += churned * edge * 0.42 * exp(-astern / (L * 1.8));
    milk += churned * ramp(width * 2.4, width * 0.5, off) * (0.75 + 0.8 * coarse) * exp(-astern / (L * 2.2));

    // the feathered waves of the V
    float feathers = exp(-sq((off - behind * 0.27 - halfBeam * 0.6) / (2.5 + behind * 0.085)) - behind / 330.0) * ramp(0.0, 25.0, s);
    float height = speed * 0.50 * feathers * cos(0.42 * (off * 0.80 - s * 0.62)) + 0.9 * onArm * exp(-behind / (L * 0.5));

    // The ribbon of a ship at rest ends at her stern, so the shade narrows to nothing towards it.
    float taper = ramp(1.0, 0.55, along), nearHull = taper * ramp(halfBeam * (0.3 + 1.3 * taper), 0.0, gap);
    // Seen from a low angle, the line must be several rows of this picture wide, or it falls between them.
    float line = clamp(2.2 * fwidth(gap), 3.0, 20.0);
    foam += _HullShade * (0.35 + 0.45 * speed) * ramp(1.0, 0.85, along) * ramp(line, line * 0.5, gap);
    milk *= 1.0 - _HullShade * nearHull;

    oColor = vec4(min(foam, 1.1), min(milk, 1.2), mix(height / scale, -nearHull, _HullShade), 0.0) * vPlace.w * ramp(1.0, 0.75, abs(vPlace.z));
}
#endif

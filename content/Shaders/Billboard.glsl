// The quads of all effects, sorted and premultiplied: smoke covers and fire adds in the same draw.
#pragma pass Forward cull=off blend=premultiplied depth=test
#pragma queue Transparent
#include "Include/Lighting.glsl"
#include "Include/SoftEdges.glsl"
#include "Include/ClearSight.glsl"
#include "Include/Waves.glsl"

uniform sampler2D _Puffs;
// metres from the camera
uniform float _EffectsBeyond;

varying vec3 vPosition;
varying vec2 vCorner;
// albedo or colour of the glow, opacity
flat varying vec4 vColor;
// glow, heat, picture, size
flat varying vec4 vLook;
flat varying vec2 vTurn;
// Sky and fog hardly change across a quad, so they are computed once for it.
flat varying vec3 vSky, vFog, vClear;
// the height of the water below it
flat varying float vSea;

bool isShard(float picture) { return picture > 8.5; }
bool isGlow(float picture) { return picture > 7.5 && !isShard(picture); }
bool isSpray(float picture) { return picture > 3.5; }

#ifdef VERTEX
// centre, size
layout(location = 8) in vec4 aPlace;
layout(location = 9) in vec4 aPaint;
// turn, picture, glow, length when stretched
layout(location = 10) in vec4 aLook;
// direction of the stretch, heat
layout(location = 11) in vec4 aAxis;

void main() {
    vec2 corner = aPosition.xy * 2.0;
    vec3 toCamera = _CameraPosition - aPlace.xyz;
    float dist = length(toCamera), size = aPlace.w;
    vColor = aPaint;
    vLook = vec4(aLook.z, aAxis.w, aLook.y, size);
    vTurn = vec2(cos(aLook.x), sin(aLook.x));

    // Moved outside the picture, where it costs nothing.
    if (dist < _EffectsBeyond) {
        gl_Position = vec4(2.0, 2.0, 2.0, 1.0);
        return;
    }

    // A spark thinner than a pixel would flicker, so it keeps that width and dims instead.
    if (isGlow(aLook.y)) {
        size = max(size, dist * _Lens.z * 1.5);
        vLook.x *= aPlace.w / size;
        vColor.a = aLook.w;
    } else if (isShard(aLook.y)) {
        size = max(size, dist * _Lens.z * 1.5);
        vLook = vec4(0.0, dist * _Lens.z / size, aLook.y, size);
    } else {
        // Only puffs that are large, in the world or in the picture, and no longer burn can block the view: flames and spray stay as they
        // are.
        float blinding = isSpray(aLook.y) ? 0.0 : max(ramp(0.5, 1.1, size), ramp(0.035, 0.06, size / dist)) * ramp(1.0, 0.0, aLook.z);
        vColor.a *= ramp(0.3 * size, 1.2 * size, dist) * mix(1.0, clearSight(aPlace.xyz), blinding);
    }

    if (aLook.w > 0.0) {
        vec3 side = normalize(cross(aAxis.xyz, toCamera) + _CameraRight * 1e-4);
        // Seen along its axis it keeps its width in both directions.
        vec3 across = cross(toCamera / dist, side);
        float shortening = abs(dot(across, aAxis.xyz)) * aLook.w;
        vPosition = aPlace.xyz + (aAxis.xyz * aLook.w + across * max(size - shortening, 0.0)) * corner.y + side * corner.x * size;
    } else {
        vec2 turned = isShard(aLook.y) ? corner : mat2(vTurn.x, vTurn.y, -vTurn.y, vTurn.x) * corner;
        vPosition = aPlace.xyz + (_CameraRight * turned.x + _CameraUp * turned.y) * size;
        if (isGlow(aLook.y)) vPosition += toCamera * min(size / dist, 0.5);
    }

    vCorner = corner;
    // Drops and grains scatter most light forwards, so pale smoke takes on the colour of the sky behind it.
    vSky = 0.8 * skyLight(normalize(toCamera / dist * vec3(0.6, 0.0, 0.6) + vec3(0.0, 1.0, 0.0)), 6.0)
        + 0.6 * skyLight(normalize(vec3(-toCamera.x, 0.3 * dist, -toCamera.z)), 5.0);
    // Eyes adapted to the dark see it brighter, as with ships, but with little colour. Otherwise smoke would be darker than the clouds at
    // night.
    vSky = mix(vSky, vec3(luminance(vSky)), 0.5 * _NightLightsIntensity) * (1.0 + 1.3 * _NightLightsIntensity);
    vSea = waveOffset(aPlace.xz, 0.0).y;
    vFog = fogged(vec3(0.0), aPlace.xyz);
    vClear = fogged(vec3(1.0), aPlace.xyz) - vFog;
    gl_Position = _ViewProjection * vec4(vPosition, 1.0);
}
#else
#ifdef UNDER_WATER
// A film that reflects the bright water above at its rim, with a highlight near the top.
float bubble() {
    float r = length(vCorner), spark = ramp(0.3, 0.0, distance(vCorner, vec2(-0.25, 0.45)));
    return ramp(1.0, 0.86, r) * min(0.10 + 0.75 * ramp(0.45, 0.95, r) * (0.65 + 0.35 * vCorner.y) + spark, 1.0);
}
#else
// Threads along its path, which tear into drops where the water gets thin. Close to the camera they turn into mist; otherwise spray would
// look woven.
float threads() {
    vec2 across = vec2(dFdx(vCorner.x), dFdy(vCorner.x)), along = vec2(dFdx(vCorner.y), dFdy(vCorner.y));
    float stretched = length(across) / max(length(along), 1e-6), misty = ramp(0.009, 0.03, _Lens.z / length(across));
    // Mist is about as fine along a quad as across it, however long that is.
    vec2 place = vCorner * vec2(0.42, mix(0.14, 0.30 * stretched, misty)) + vLook.z * vec2(0.27, 0.41);
    // All mist uses the same noise in the air, so that it forms one veil and no single quad shows as a ball.
    bool isMist = misty > 0.5;
    vec2 air = vPosition.xz + vPosition.y * vec2(0.8, -0.6);
    vec4 broad = texture(_SurfaceNoise, isMist ? air * 0.5 : place), fine = texture(_SurfaceNoise, place * vec2(1.3, 1.7) + 0.5);
    float density = sat(1.0 - dot(vCorner, vCorner));
    return isMist ? 1.5 * density * density * ramp(0.35, 0.8, broad.r + (fine.g - 0.5) * 0.5)
        : density * ramp(0.75, 1.35, broad.b * 0.55 + fine.g * 0.45 + density * 0.65);
}
#endif

// Round, or drawn out into a comet: bright at its head, thin and dim towards its tail.
float glow() {
    if (vColor.a <= 0.0) return max(exp(-dot(vCorner, vCorner) * 4.5) - 0.011, 0.0);
    float along = vCorner.y * 0.5 + 0.5, width = 0.2 + 0.8 * along;
    return max(exp(-sq(vCorner.x / width) * 4.5) - 0.011, 0.0) * 1.3 * along * along * ramp(1.0, 0.8, along);
}

// Hot and sooty folds that continue from puff to puff; otherwise a fireball would be a heap of equal balls.
float folds() {
    vec2 air = vec2(dot(vPosition, vec3(0.8, 0.0, 0.6)), vPosition.y - dot(vPosition, vec3(0.36, 0.0, -0.48)));
    float broad = texture(_SurfaceNoise, air * 0.09).r, fine = texture(_SurfaceNoise, air * 0.23 + broad * 0.2).r;
    return 0.3 + 1.35 * ramp(0.25, 0.75, 0.5 * broad + 0.5 * fine);
}

// Turns about one of four axes.
vec3 tumbled(vec3 p, float sine) {
    vec3 axis = normalize(vec3(0.9, vLook.z - 10.4, 0.7));
    return p * vTurn.x + cross(axis, p) * sine + axis * dot(axis, p) * (1.0 - vTurn.x);
}

// A torn plate: a flat box with two corners cut off, hit by the line of sight. Its faces catch the light one by one as it tumbles.
vec4 shard() {
    const vec3 faces[5] = vec3[](vec3(1.0, 0.0, 0.0), vec3(0.0, 1.0, 0.0), vec3(0.0, 0.0, 1.0),
        vec3(0.75, 0.66, 0.0), vec3(-0.5, 0.85, 0.15));
    const float shift[5] = float[](0.0, 0.08, 0.0, -0.22, 0.16);
    float reach[5] = float[](0.9, 0.40, max(0.05, vLook.y * 0.7), 0.50, 0.36);
    vec3 eye = tumbled(_CameraRight * vCorner.x + _CameraUp * vCorner.y, -vTurn.y);
    vec3 way = tumbled(normalize(vPosition - _CameraPosition), -vTurn.y), n = vec3(0.0);
    float enters = -9.0, leaves = 9.0;
    for (int i = 0; i < 5; i++) {
        float along = dot(faces[i], way), side = along < 0.0 ? -1.0 : 1.0, middle = side * (shift[i] - dot(faces[i], eye));
        along = max(abs(along), 1e-4);
        float enter = (middle - reach[i]) / along;
        if (enter > enters) {
            enters = enter;
            n = -side * faces[i];
        }
        leaves = min(leaves, (middle + reach[i]) / along);
    }

    // Its rim is torn and burnt; paint is left in patches.
    vec2 place = (eye + way * enters).xy;
    vec4 noise = textureLod(_SurfaceNoise, place * 0.11 + vLook.z * 0.37, 2.0);
    float rim = 1.0;
    for (int i = 0; i < 5; i++)
        if (i != 2) rim = min(rim, reach[i] - abs(dot(faces[i].xy, place) - shift[i]));
    bool isBroad = abs(n.z) > 0.9;
    float whole = step(0.32 * sat(noise.g * 1.6 - 0.6), rim + 0.01);
    float paint = isBroad ? ramp(0.35, 0.65, noise.r + 0.5 * rim) : 0.3;
    vec3 color = lit(mix(vec3(0.012), vColor.rgb, paint), vPosition, tumbled(n, vTurn.y), 0.5, 0.05, 1.0);
    return vec4(color, step(enters, leaves) * whole);
}

void main() {
    if (isShard(vLook.z)) {
        vec4 plate = shard();
        float cover = plate.a * vColor.a;
        if (cover < 0.004) discard;
        oColor = vec4(plate.rgb * vClear + vFog, 1.0) * cover;
        return;
    }

    if (isGlow(vLook.z)) {
        float power = vLook.x * glow();
#ifndef UNDER_WATER
        // The sea would cut a flash along a straight line.
        power *= ramp(0.0, 0.3 * vLook.w, vPosition.y - vSea);
#endif
        oColor = vec4(vColor.rgb * power * _Emission * vClear, 0.0);
        return;
    }

    vec4 puff = texture(_Puffs, (vCorner * 0.49 + 0.5 + vec2(mod(vLook.z, 2.0), mod(floor(vLook.z / 2.0), 2.0))) * 0.5);
    if (isSpray(vLook.z)) {
#ifdef UNDER_WATER
        puff.a = bubble();
#else
        puff.a = threads();
#endif
    }
    float opacity = puff.a * vColor.a;
    if (opacity < 0.004) discard;
    opacity *= softEdge(vPosition.y - vSea, vLook.w * 0.6);

    vec2 bent = mat2(vTurn.x, vTurn.y, -vTurn.y, vTurn.x) * (puff.rg * 2.0 - 1.0);
    vec3 n = normalize(_CameraRight * bent.x + _CameraUp * bent.y - _CameraForward * sqrt(max(0.05, 1.0 - dot(bent, bent))));
    float wrapped = sat(dot(n, _SunDirection) * 0.6 + 0.4);
    float shineThrough = sq(sq(sat(dot(_CameraForward, _SunDirection)))) * (1.0 - puff.a * 0.8);
    vec3 light = sunInClouds() * (0.20 + wrapped * wrapped * 0.62 + shineThrough * 0.8) + vSky * (0.62 + 0.38 * n.y);
#ifdef UNDER_WATER
    light *= waterClarity(8.0 - 2.0 * min(vPosition.y, 0.0));
#endif

    float heat = vLook.x > 0.0 ? sat(vLook.y * (0.55 + 0.5 * puff.b) * (0.7 + 0.3 * puff.a) * folds()) : 0.0;
    vec3 fire = mix(vec3(0.9, 0.09, 0.008), vec3(1.0, 0.40, 0.07), heat) * heat * heat * vLook.x * _Emission;
    oColor = vec4((vColor.rgb * light * (0.8 + 0.4 * puff.b) + fire) * vClear + vFog, 1.0) * opacity;
}
#endif

// Sun, shadow, sky and fog for everything in the world. A surface shader computes its colour, normal and roughness and ends with
//     oColor = finish(lit(albedo, p, n, roughness, 0.04, occlusion), p, 1.0);
// which works in the Forward and the Mirror pass, above and under water.
#include "Include/Common.glsl"
#pragma keywords SHADOWS UNDER_WATER

// towards the sun
uniform vec3 _SunDirection = vec3(0.0, 1.0, 0.0);
uniform vec3 _SunColor;
// the light that the sea reflects onto faces that point down
uniform vec3 _WaterLight = vec3(0.1);
// how much extra light the sea and other walls reflect onto a wall
uniform float _WallLight;
// the colour of deep water seen from within, at the surface
uniform vec3 _WaterFog;
uniform float _FogDensity;
// the share of the haze that covers this object
uniform float _Haze = 1.0;
// mip levels by which the sky is blurred for the fog: with many, the fog has one colour all round
uniform float _FogBlur;
// Multiply glowing colours by this, so that they keep their brightness at any exposure.
uniform float _Emission = 1.0;
// 0 by day to 1 at night: windows and lamps shine, and fires light up their surroundings
uniform float _NightLightsIntensity;
// 0 to 1: snow on faces that point up
uniform float _SnowCover;
// places of fires and flashes, and their light; none by day
uniform vec4 _FirePlaces[8], _FireLights[8];
uniform float _FireCount;
// the upper half of the sky as a disc; its mip level is the roughness
uniform sampler2D _SkyDisc;
// tiling noise. r: soft clouds, g: fine grain, b: streaks along v, a: ridges
uniform sampler2D _SurfaceNoise;

vec3 skyLight(vec3 direction, float level) {
    return textureLod(_SkyDisc, direction.xz / (1.0 + max(direction.y, 0.0)) * 0.45 + 0.5, level).rgb;
}

// The sky just above the horizon. Distant things fade into it, so the horizon shows no line.
// Seen from above it is the sky's average, since single clouds would fan out from the point below the camera.
vec3 haze(vec3 direction) {
    float steep = ramp(0.08, 0.6, abs(direction.y));
    return skyLight(normalize(vec3(direction.x, 0.025 + steep, direction.z)), 1.5 + 6.0 * sqrt(steep) + _FogBlur);
}

// What the water looks like in a direction from the camera: bright above, dark below, and darker the deeper the camera is.
vec3 waterFog(vec3 direction) {
    float towardsSun = sat(dot(direction, normalize(_SunDirection + vec3(0.0, 0.6, 0.0))));
    return _WaterFog * exp(min(_CameraPosition.y, 0.0) * 0.045 + direction.y * 1.5) * (1.0 + 0.8 * towardsSun * towardsSun * towardsSun);
}

// How much of each colour reaches the camera through water, which absorbs red first.
vec3 waterClarity(float dist) { return exp(-dist * vec3(0.060, 0.026, 0.024)); }

vec3 fogged(vec3 color, vec3 p) {
    vec3 v = p - _CameraPosition;
    float dist = length(v);
#ifdef UNDER_WATER
    return mix(waterFog(v / dist), color, waterClarity(dist));
#else
    // Haze lies low: a view from high up passes through less of it.
    float thickness = dist * _FogDensity * _Haze / (1.0 + max(_CameraPosition.y + p.y, 0.0) * 0.004);
    return mix(haze(v / dist), color, exp(-thickness * sqrt(thickness)));
#endif
}

// Sunlight in smoke, spray and foam. Light that has passed through many drops is whiter: the evening sun would otherwise make them brown.
vec3 sunInClouds() { return mix(_SunColor, vec3(luminance(_SunColor)), 0.35); }

// White water, at sea and on hulls. sunny: 1 in the sun, 0 in the shade; skyAbove: the sky's light from straight above
vec3 foamColor(vec3 n, float sunny, vec3 skyAbove) {
    float sun = (0.45 + 0.55 * sunny) * (0.30 + 0.70 * sat(dot(n, _SunDirection))) * max(_SunDirection.y, 0.40);
    return vec3(0.72, 0.80, 0.80) * (sunInClouds() * sun + skyAbove * 1.25);
}

// Light from the sky and the sea on a face. At night it is brighter, since eyes adapt to the dark.
vec3 ambient(vec3 n) {
    return (1.0 + 1.7 * _NightLightsIntensity) * mix(_WaterLight * 1.5, skyLight(normalize(vec3(n.x, max(n.y, 0.0) + 0.45, n.z)), 6.0), sat(n.y * 0.5 + 0.68));
}

// How much extra light whole hillsides get from the sea and the horizon once the sun is low. Otherwise islands would be black against it.
float hillsideLight() { return _WallLight * ramp(0.3, 0.1, _SunDirection.y) * (1.0 - _NightLightsIntensity); }

#ifdef FRAGMENT

#ifdef SHADOWS
// Two maps side by side: a fine one near the camera and a coarse one for islands and far ships.
uniform sampler2DShadow _ShadowMap;
uniform mat4 _ShadowNear, _ShadowFar;
// metres per texel of each map, and one texel in texture units
uniform vec3 _ShadowTexel;

float shadowIn(vec3 q, float side, float spread) {
    vec3 p = vec3(q.x * 0.25 + 0.25 + side, q.yz * 0.5 + 0.5);
    vec2 o = _ShadowTexel.z * vec2(0.5, 1.0) * spread;
    return 0.25 * (texture(_ShadowMap, p + vec3(-o.x, -0.4 * o.y, 0.0)) + texture(_ShadowMap, p + vec3(0.4 * o.x, -o.y, 0.0))
        + texture(_ShadowMap, p + vec3(o.x, 0.4 * o.y, 0.0)) + texture(_ShadowMap, p + vec3(-0.4 * o.x, o.y, 0.0)));
}

// 1 in the sun, 0 in the shade. spread: how many texels wide an edge is
float shadow(vec3 p, vec3 n, float spread) {
    vec3 lift = n * 1.5 + _SunDirection * 1.5;
    vec3 q = (_ShadowNear * vec4(p + lift * _ShadowTexel.x, 1.0)).xyz;
    if (max(abs(q.x), max(abs(q.y), abs(q.z))) < 0.99) return shadowIn(q, 0.0, spread);
    q = (_ShadowFar * vec4(p + lift * _ShadowTexel.y, 1.0)).xyz;
    float edge = max(abs(q.x), max(abs(q.y), abs(q.z)));
    return edge < 0.99 ? mix(shadowIn(q, 0.5, spread), 1.0, ramp(0.85, 0.99, edge)) : 1.0;
}
#else
float shadow(vec3 p, vec3 n, float spread) { return 1.0; }
#endif
float shadow(vec3 p, vec3 n) { return shadow(p, n, 1.0); }

// Sunlight at a point, without shadows: under water it is dimmer, and the waves focus it into a moving net.
vec3 sunAt(vec3 p) {
#ifdef UNDER_WATER
    float depth = max(-p.y, 0.0);
    vec2 q = p.xz + _SunDirection.xz * depth;
    float net = texture(_SurfaceNoise, q * 0.11 + _Time * 0.021).a * texture(_SurfaceNoise, q.yx * 0.13 - _Time * 0.017).a;
    return _SunColor * waterClarity(depth * 2.0 + 4.0) * (0.45 + 1.5 * net * net * net * net);
#else
    return _SunColor;
#endif
}

// The light of nearby fires and flashes on a face.
vec3 firelight(vec3 p, vec3 n) {
    vec3 sum = vec3(0.0);
    for (int i = 0; i < int(_FireCount); i++) {
        vec3 way = _FirePlaces[i].xyz - p;
        float way2 = dot(way, way) + 1.0;
        // A fireball is wide, so its light ends softly on a curved hull; otherwise each facet there would show.
        sum += _FireLights[i].rgb * (0.25 + 0.75 * sq(0.5 + 0.5 * dot(n, way) * inversesqrt(way2))) / way2;
    }
    return sum * _Emission;
}

// f0 is the share of light that the surface reflects when seen straight on: 0.04 for paint, 0 for leaves.
vec3 lit(vec3 albedo, vec3 p, vec3 n, float roughness, float f0, float occlusion) {
#ifdef UNDER_WATER
    // Submerged hulls are black, but the water close to them glows. Without this, neither their shape nor the net of light on their backs
    // would show.
    albedo += 0.07;
#endif
    vec3 v = normalize(_CameraPosition - p);
    float facing = max(dot(n, _SunDirection), 0.0), nv = max(dot(n, v), 0.05);
    // Textures with mip levels must be read outside branches: inside them a real card picks an undefined level.
    vec3 sun = sunAt(p) * (facing > 0.0 ? facing * shadow(p, n) : 0.0);
    vec3 color = albedo * (sun + ambient(n) * occlusion + firelight(p, n));
    if (f0 <= 0.0) return color;

    float nh = max(dot(n, normalize(v + _SunDirection)), 0.0), width = sq(sq(roughness));
    color += sun * min(width / sq(nh * nh * (width - 1.0) + 1.0) * f0 * 0.6 / max(nv, 0.3), 12.0);

    vec3 r = reflect(-v, n);
    vec3 mirrored = r.y > 0.0 ? skyLight(r, 1.5 + roughness * 5.0)
        : mix(skyLight(vec3(r.x, 0.05, r.z), 4.0) * 0.5, _WaterLight, sat(-r.y * 3.0));
    float grazing = 1.0 - nv;
    return color + mirrored * (f0 + (1.0 - f0) * sq(sq(grazing)) * grazing * (1.0 - roughness * 0.85)) * occlusion;
}

// The last step of a surface: fog, and the fading that reflections need.
vec4 finish(vec3 color, vec3 p, float alpha) {
#ifdef PASS_MIRROR
    if (p.y < -0.03) discard;
    // Premultiplied, so that blurring mixes no black in. High parts fade, as reflections do on moving water.
    float strength = exp(-max(p.y, 0.0) * 0.3);
    return vec4(fogged(color, p) * strength, strength);
#else
    return vec4(fogged(color, p), alpha);
#endif
}
#endif

// The body of a smoke screen: a soft dome around each point, summed along the ray in closed form, so that nothing is marched.
// The box is drawn from within, since the camera is often inside it; each pixel takes the depth at which its ray enters the smoke.
#pragma pass Forward cull=front blend=premultiplied depth=test
#pragma queue Transparent
#include "Include/Lighting.glsl"
#include "Include/SoftEdges.glsl"
#include "Include/ClearSight.glsl"

// centre, and the share of the full radius
uniform vec4 _SmokePoints[16];
uniform float _SmokePointsCount;
uniform float _SmokePointRadius = 10.0;

varying vec3 vPosition;

#ifdef VERTEX
void main() {
    vPosition = (_World * vec4(aPosition, 1.0)).xyz;
    gl_Position = _ViewProjection * vec4(vPosition, 1.0);
}
#else
// How much wider than high a dome is, and its density per metre at the heart.
const vec3 FLATTENED = vec3(1.0, 1.3, 1.0);
const float DENSITY = 0.3;

// Metres along the ray to the sea, or to anything that stands in the smoke.
float wayToSolid(vec3 ray) {
    float way = ray.y < 0.0 ? (_CameraPosition.y + 0.3) / -ray.y : 1e5;
#ifdef SOFT_EDGES
    way = min(way, eyeDepth(texture(_CameraDepth, gl_FragCoord.xy * _ScreenSize.zw).r) / dot(ray, _CameraForward));
#endif
    return way;
}

float billows(vec3 p) {
    vec2 q = vec2(p.x + p.z * 0.6, p.y * 1.2 + p.z * 0.7 - _Time * 0.35);
    float broad = textureLod(_SurfaceNoise, q * 0.022, 1.0).r, fine = textureLod(_SurfaceNoise, q.yx * 0.06 + 0.3, 1.0).r;
    return ramp(0.3, 0.7, broad * 0.7 + fine * 0.3);
}

void main() {
#ifdef UNDER_WATER
    discard;
#endif
    vec3 ray = normalize(vPosition - _CameraPosition), way = ray * FLATTENED;
    float end = wayToSolid(ray), way2 = dot(way, way), thickness = 0.0, entry = 1e5, surface = 0.0;
    vec3 bulge = vec3(0.0);
    for (int i = 0; i < int(_SmokePointsCount); i++) {
        float radius = _SmokePointRadius * max(_SmokePoints[i].w, 0.01);
        vec3 from = (_CameraPosition - _SmokePoints[i].xyz) * FLATTENED;
        float middle = -dot(from, way) / way2;
        vec3 nearest = from + way * middle;
        float heart = 1.0 - dot(nearest, nearest) / sq(radius);
        if (heart <= 0.0) continue;

        // The density falls with the square of the distance from the centre.
        float reach = radius * sqrt(heart / way2), a = max(-reach, -middle), b = min(reach, end - middle);
        if (b <= a) continue;
        float part = heart * (heart * (b - a) - way2 * (b * b * b - a * a * a) / (3.0 * sq(radius))) * _SmokePoints[i].w;
        thickness += part;
        entry = min(entry, middle + a);
        surface += part * (middle + a * 0.6);
        bulge += part * (nearest + way * a * 0.6) / radius;
    }
    if (thickness < 0.01) discard;

    vec3 p = _CameraPosition + ray * (surface / thickness), n = normalize(bulge / thickness + vec3(0.0, 0.15, 0.0));
    float cloud = billows(p), towardsSun = billows(p + _SunDirection * 1.5);
    float opacity = (1.0 - exp(-DENSITY * max(thickness * (0.3 + 1.5 * cloud) - 3.0 * (1.0 - cloud), 0.0))) * clearSight(p);

    float wrapped = sat(dot(n, _SunDirection) * 0.6 + 0.4 + (cloud - towardsSun) * 0.6);
    vec3 light = sunInClouds() * (0.20 + wrapped * wrapped * 0.55) + skyLight(vec3(0.0, 1.0, 0.0), 6.0) * (0.62 + 0.38 * n.y);
    oColor = vec4(fogged(vec3(0.29, 0.32, 0.35) * light * (0.55 + 0.6 * cloud) * mix(0.6, 1.0, ramp(0.0, 4.0, p.y)), p), 1.0) * opacity;

    vec4 entered = _ViewProjection * vec4(_CameraPosition + ray * max(entry, 4.0 * _Lens.x), 1.0);
    gl_FragDepth = entered.z / entered.w * 0.5 + 0.5;
}
#endif

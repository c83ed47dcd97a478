// Makes the picture of the sky, once: clouds are ray-marched in front of the table of clear air. Lengths are real metres.
#pragma pass Clouds cull=off depth=off
#pragma pass Disc cull=off depth=off
#include "Include/FullScreen.glsl"

uniform sampler2D _Air, _SurfaceNoise;
uniform sampler3D _Clouds;
uniform vec3 _TowardsSun, _Sunlight, _Shift;
// cover, density, darkness, overcast
uniform vec4 _Layer;
uniform float _Streaks, _Stars;
// Not constants, since the compiler would unroll the loops and take longer at the first start.
uniform int _NearSunSteps = 2, _FarSunSteps = 3;

#if defined(FRAGMENT) && defined(PASS_DISC)
void main() {
    compileOnce();
    vec2 q = (vUv - 0.5) / 0.45;
    q /= max(length(q), 1.0);
    float height = max((1.0 - dot(q, q)) / (1.0 + dot(q, q)), 0.0);
    // The sun itself is left out: surfaces add its light themselves.
    oColor = vec4(min(texture(_Source, vec2(atan(q.x, q.y) / (2.0 * PI), sqrt(height))).rgb, vec3(7.0)), 1.0);
}

#elif defined(FRAGMENT)
const float BASE = 900.0, TOP = 2500.0, EARTH = 6.36e6;
const int MOST_STEPS = 220;

// Positive inside the smooth bodies of the clouds, and more negative the farther away from them.
float body(vec3 p) {
    float height = (p.y - BASE) / (TOP - BASE), threshold = (1.0 - _Layer.x) * 0.62 + 0.30;
    vec3 q = p / 6600.0 + _Shift;
    float banks = texture(_Clouds, q * 0.31 + vec3(0.13, 0.4, 0.7)).r * 0.70;
    float profile = ramp(0.0, 0.10, height) * ramp(1.0, 0.35, height);
    return texture(_Clouds, q * vec3(1.0, 1.35, 1.0)).r * 0.54 + banks - threshold - (1.0 - profile) * 0.30;
}

// Small billows on a body. They add little outside it; otherwise the sky would be strewn with crumbs.
float frayed(float smoothBody, vec3 p) {
    vec3 q = p / 6600.0 + _Shift;
    float billows = texture(_Clouds, q * 2.3 + 0.2).g * 0.19 + texture(_Clouds, q * 5.9).g * 0.10 + texture(_Clouds, q * 14.0).g * 0.045;
    return min(smoothBody + billows - 0.205, (smoothBody + 0.02) * 0.9);
}

float density(float amount) { return sat(amount * 13.0) * _Layer.y; }

float lobe(float cosine, float g) { return (1.0 - g * g) / (4.0 * PI * pow(1.0 + g * g - 2.0 * g * cosine, 1.5)); }

float wayUpTo(float height, vec3 d) { return sqrt(sq(d.y * EARTH) + 2.0 * EARTH * height) - d.y * EARTH; }

float highStreaks(vec3 d) {
    vec2 q = d.xz / (d.y + 0.08) * 0.16;
    q = vec2(q.x * 0.9 + q.y * 0.35, q.y * 0.25 - q.x * 0.12) + _Shift.xz;
    float veil = texture(_SurfaceNoise, q).r * 0.6 + texture(_SurfaceNoise, q * 2.7 + 0.3).r * 0.3
        + texture(_SurfaceNoise, q * 7.1).r * 0.14;
    return ramp(0.50, 0.86, veil) * _Streaks * ramp(0.01, 0.16, d.y) * 0.75;
}

// The share of sunlight that a point passes on. Direct light keeps its direction and gives the edges a silver lining; the softer term
// stands for light that is scattered several times.
float sunThrough(vec3 p, float phase) {
    float mass = 0.0, stride = 45.0;
    for (int i = 0; i < _NearSunSteps; i++, stride *= 1.85) {
        p += _TowardsSun * stride;
        mass += density(frayed(body(p), p)) * stride;
    }
    for (int i = 0; i < _FarSunSteps; i++, stride *= 1.85) {
        p += _TowardsSun * stride;
        mass += density(body(p) - 0.04) * stride;
    }
    return exp(-mass * 0.0085) * phase * 0.85 + 0.27 * exp(-mass * 0.0022) * min(phase, 0.55);
}

// The clouds in front of a colour.
vec3 clouded(vec3 behind, vec3 d, vec3 horizon, vec3 zenith) {
    float start = wayUpTo(BASE, d), end = min(wayUpTo(TOP, d), start + 14000.0), shortest = 16.0 + start * 0.0028;
    if (start > 70000.0) return behind;

    float cosine = dot(d, _TowardsSun), phase = mix(lobe(cosine, 0.72), lobe(cosine, -0.15), 0.45) * 3.2 + 0.10;
    vec3 sun = _Sunlight * 1.6 * (1.0 - _Layer.w * 0.93), light = vec3(0.0);
    float t = start + shortest * hash(gl_FragCoord.xy * 0.013), clear = 1.0, meanWay = 0.0;

    // Steps are long in clear air and deep inside a cloud, and short at its edge.
    for (int i = 0; i < MOST_STEPS && t < end && clear > 0.02; i++) {
        vec3 p = d * t;
        p.y += t * t / (2.0 * EARTH) * (1.0 - d.y * d.y);
        float amount = body(p), stride = shortest * (2.5 - 1.5 * clear) + max(-0.02 - amount, 0.0) * 1500.0;
        float here = amount > -0.02 ? density(frayed(amount, p)) : 0.0;
        if (here <= 0.003) {
            t += stride;
            continue;
        }

        float height = (p.y - BASE) / (TOP - BASE), covers = clear * (1.0 - exp(-here * 0.011 * stride));
        vec3 fromSky = mix(horizon, zenith, 0.68 + 0.2 * height) * (0.62 + 0.8 * height);
        if (_Layer.z > 0.0) {
            // Under a heavy layer, light comes through where it is thin.
            vec3 q = p / 6600.0 + _Shift;
            float weight = texture(_Clouds, q * 0.8).r * 0.62 + texture(_Clouds, q * 2.3).r * 0.28 + texture(_Clouds, q * 6.1).r * 0.10;
            fromSky *= mix(1.0, mix(1.25, 0.10, ramp(0.36, 0.68, weight)), _Layer.z);
        }
        light += covers * (sun * sunThrough(p, phase) * (1.0 - exp(-here * 7.0 - 0.35)) + fromSky);
        meanWay += covers * t;
        clear -= covers;
        t += stride;
    }

    if (clear > 0.9999) return behind;
    return mix(behind, behind * max(clear - 0.02, 0.0) + light, exp(-pow(meanWay / (1.0 - clear) / 26000.0, 1.4)));
}

// One star in every square of three faces of a cube; for each bright one there are many that are barely visible.
vec3 starlight(vec3 d) {
    vec3 size = abs(d);
    vec2 p = size.y > max(size.x, size.z) ? d.xz / size.y + 5.0 : size.x > size.z ? d.yz / d.x : d.yx / d.z + 9.0;
    vec2 cell = floor(p * 46.0), place = vec2(hash(cell), hash(cell + 7.3)) * 0.7 + 0.15;
    float bright = min(0.05 * pow(1.002 - hash(cell + 3.1), -0.8), 3.0), away = length(p * 46.0 - cell - place);
    float milkyWay = ramp(0.5, 0.0, abs(dot(d, normalize(vec3(0.5, 0.35, -0.8))))) * texture(_SurfaceNoise, p * 0.4).r;
    float star = bright * ramp(0.045 + 0.03 * min(bright, 1.0), 0.0, away) + milkyWay * milkyWay * 0.06;
    return star * mix(vec3(1.0, 0.8, 0.6), vec3(0.7, 0.85, 1.0), hash(cell + 1.7));
}

void main() {
    compileOnce();
    float height = vUv.y * vUv.y, heading = vUv.x * 2.0 * PI;
    vec3 d = vec3(sin(heading), 0.0, cos(heading)) * sqrt(1.0 - height * height) + vec3(0.0, height, 0.0);
    vec3 horizon = texture(_Air, vec2(vUv.x, 0.13)).rgb, zenith = texture(_Air, vec2(vUv.x, 0.85)).rgb;
    float cosine = sat(dot(d, _TowardsSun));

    vec3 color = mix(texture(_Air, vUv).rgb, _Sunlight * (0.10 + 0.5 * lobe(cosine, 0.65)) + zenith * 0.55, highStreaks(d));
    float disc = ramp(0.99990, 0.99995, cosine) * 14.0 + pow(cosine, 2200.0) * 1.2 + pow(cosine, 180.0) * 0.06;
    if (_Stars > 0.0) color += starlight(d) * _Stars * ramp(0.02, 0.25, d.y);
    color = clouded(color + _Sunlight * disc * sq(1.0 - _Layer.w), d, horizon, zenith);
    oColor = vec4(mix(horizon, color, ramp(0.0, 0.045, d.y) * 0.75 + 0.25 * ramp(0.0, 0.2, d.y)), 1.0);
}
#endif

// Money, keys and tokens in the studio: polished metal, enamel and glowing cells, which reflect a room of soft lamps.
#pragma pass Forward
#pragma pass Shadow cull=off
#include "Include/ModelVertex.glsl"

// as in the shader Solid
uniform sampler3D _Openness;
uniform vec4 _OpennessOrigin;
uniform vec3 _OpennessSize = vec3(1.0);

#ifdef FRAGMENT
// as in the enum Surface
const int GLASS = 3, LAMP = 13;

// What the room looks like in a direction, as the camera sees it: a bright ceiling, a lamp to each side and a dark floor.
vec3 room(vec3 direction) {
    vec3 d = vec3(dot(direction, _CameraRight), dot(direction, _CameraUp), -dot(direction, _CameraForward));
    vec3 light = vec3(mix(0.06, 0.85, ramp(-0.9, 0.6, d.y - 0.45 * d.x)));
    light += vec3(1.5, 1.42, 1.3) * ramp(0.62, 0.98, dot(d, normalize(vec3(-0.6, 0.5, 0.62))));
    light += vec3(0.8, 0.95, 1.2) * ramp(0.78, 0.96, dot(d, normalize(vec3(0.9, 0.2, -0.25))));
    return light + vec3(0.9) * ramp(0.7, 1.0, dot(d, normalize(vec3(0.1, 0.8, -0.6))));
}

void main() {
#ifndef PASS_SHADOW
    int kind = int(vKind.x + 0.5);
    vec3 n = normalize(vNormal), v = normalize(_CameraPosition - vPosition);
    float seen = texture(_Openness, (vLocal + normalize(vLocalNormal) * _OpennessOrigin.w * 1.5 - _OpennessOrigin.xyz) / _OpennessSize).r;
    float open = mix(0.3, 1.0, sat(seen * 1.7)) * mix(0.62, 1.0, shadow(vPosition, n));

    // A flat face would reflect one spot of the room; bent a little, it shows a sweep of light.
    vec3 bent = normalize(n + 0.2 * sin(vPosition.zxy * 1.3 + vPosition.yzx * 0.9 + vPosition * 1.1));
    vec3 mirrored = room(reflect(-v, bent));
    float facing = max(dot(n, _SunDirection), 0.0), grazing = sq(sq(1.0 - sat(dot(n, v))));

    vec3 color = mix(vColor, vec3(1.0), 0.4 * grazing) * (1.05 * mirrored + 0.06 + 0.2 * facing);
    if (kind == GLASS)
        color = vColor * (0.45 + 0.6 * facing + 0.3 * mirrored) + mirrored * (0.012 + 0.3 * grazing);
    if (kind == LAMP)
        color = vColor * (0.35 + 1.9 * sq(sq(sat(dot(n, v))))) + mirrored * 0.07;
    oColor = vec4(color * open, 1.0);
#endif
}
#endif

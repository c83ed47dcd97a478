// Blurs the picture along the path on which the camera's movement has carried each pixel. Its pass must read the motion.
#pragma pass Smear cull=off depth=off
#include "Include/FullScreen.glsl"

uniform sampler2D _CameraMotion;

#ifdef FRAGMENT
void main()
{
    const float READS = 12.0;
    vec2 way = texture(_CameraMotion, vUv).xy;
    oColor = vec4(0.0);
    for (float i = 0.0; i < READS; i++)
        oColor += textureLod(_Source, vUv - way * i / READS, 0.0) / READS;
}
#endif

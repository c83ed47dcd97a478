// The patterns of camouflages. They are projected onto a model from the side, in natural metres, so that they continue across hull and
// houses.

// as in the enum CamouflagePattern; 0 leaves a model its own paint
uniform float _CamoPattern;
uniform float _CamoScale = 1.0;
uniform vec4 _CamoGround, _CamoFigure, _CamoAccent;

#ifdef FRAGMENT
const int PANELS = 1, BANDS = 2, SPLIT = 3, DAPPLE = 4, SHARDS = 5, LINE = 6, LATTICE = 7, WAVES = 8;

// 1 where the distance is below 0, with an edge of one pixel
float within(float away, float pixel) {
    return 1.0 - ramp(-0.5 * pixel, 0.5 * pixel, away);
}

// from 0 up to 1 and down again in each period
float zigzag(float x, float period) {
    return abs(fract(x / period) - 0.5) * 2.0;
}

// How much of the figure's colour (x) and of the accent (y) a place has; p runs ahead and up.
vec2 camouflageShares(int pattern, vec2 p, float pixel) {
    if (pattern == PANELS) {
        float rake = p.x + p.y * 0.45;
        float panel = max(abs(fract(rake / 74.0 + 0.5) - 0.5) * 74.0 - 24.0, p.y - 4.6);
        return vec2(within(panel, pixel), within(abs(panel - 0.9) - 0.22, pixel));
    }
    if (pattern == BANDS) {
        float band = (zigzag(p.x + p.y * 1.1 + 5.0 * sin(p.x * 0.083), 27.0) - 0.42) * 13.5;
        return vec2(within(band, pixel), within(abs(band - 1.3) - 0.7, pixel));
    }
    if (pattern == SPLIT) {
        float edge = p.y - 1.5 - 13.0 * zigzag(p.x + p.y * 1.2, 58.0);
        return vec2(within(edge, pixel), within(abs(edge - 0.9) - 0.9, pixel));
    }
    if (pattern == DAPPLE) {
        vec2 q = p * vec2(0.26, 0.48);
        q += 0.9 * sin(q.yx * 1.37 + 1.0) + 0.3 * sin(q.yx * 3.1);
        float first = sin(q.x) + sin(q.y * 0.9 + q.x * 0.31), second = sin(q.x * 1.3 + 2.0) + sin(q.y * 1.2 - q.x * 0.47);
        return vec2(within((0.1 - first) * 2.0, pixel), within((1.05 - second) * 2.0, pixel));
    }
    if (pattern == SHARDS) {
        // Three families of slanting lines cut the side into splinters.
        vec3 cuts = floor(vec3(dot(p, vec2(0.052, 0.075)), dot(p, vec2(0.061, -0.11)) + 0.4, dot(p, vec2(0.017, 0.14)) + 0.2));
        float pick = hash(cuts.xy + cuts.z * vec2(7.0, 3.0));
        return vec2(step(0.45, pick), step(0.76, pick));
    }
    if (pattern == LINE) {
        float edge = p.y - 3.6 - 7.5 * ramp(0.55, 0.7, zigzag(p.x - p.y * 0.6, 96.0));
        return vec2(within(edge, pixel), max(within(abs(edge) - 0.42, pixel), within(abs(edge - 1.15) - 0.13, pixel)));
    }
    if (pattern == LATTICE) {
        vec2 q = vec2(p.x + p.y * 1.7, p.x - p.y * 1.7) / 8.5, toEdge = 0.5 - abs(fract(q) - 0.5);
        return vec2(step(0.55, hash(floor(q))), line(min(toEdge.x, toEdge.y) * 4.3, 0.16, pixel));
    }
    if (pattern == WAVES) {
        float phase = p.x * 0.27, crest = p.y - 4.0 - 1.5 * sin(phase + 0.75 * cos(phase));
        return vec2(within(crest, pixel), max(within(abs(crest) - 0.34, pixel), within(abs(crest + 1.3) - 0.12, pixel)));
    }

    // Comets: in each slanting lane a bright head has a tail that thins out astern.
    float across = (p.y - p.x * 0.09) / 2.7, lane = floor(across);
    float along = fract(p.x / 52.0 + hash(vec2(lane, 3.0))), off = abs(across - lane - 0.5) * 2.7;
    float width = 1.05 * along * along * sqrt(sat((1.0 - along) * 30.0));
    return vec2(within(off - width, pixel) * along, within(off - width * 0.6, pixel) * ramp(0.62, 0.9, along));
}

// The paint that replaces a navy's grey. It keeps some of the shades that set parts off from each other.
vec3 camouflaged(vec3 grey, float pixel) {
    // The colours are specified as they should look in the sun, which makes navy grey nearly white.
    const float NAVY_GREY = 0.19, SUNLIT = 0.62;
    vec2 p = vec2(vLocal.z + abs(vLocal.x) * 0.5, vLocal.y) * NATURE * _CamoScale;
    vec2 shares = camouflageShares(int(_CamoPattern + 0.5), p, pixel * _CamoScale);
    vec3 paint = mix(mix(_CamoGround.rgb, _CamoFigure.rgb, shares.x), _CamoAccent.rgb, shares.y);
    return paint * SUNLIT * clamp(sqrt(grey.g / NAVY_GREY), 0.6, 1.1);
}
#endif

namespace Vantor.Drawing.Effects;

/// <summary>Gathers the fires and flashes of a picture into a few lights, which the sea and surfaces of the next picture read.</summary>
sealed class FireLights
{
    const int MaxLights = 8;

    /// <summary>Metres within which flames merge into one light.</summary>
    const float MergeDistance = 4;

    readonly List<(Vector3 Weighted, Vector3 Light, float Weight)> _Fires = [];
    readonly Comparison<(Vector3, Vector3, float)> _BrightestFirst;
    Vector3 _Camera;

    public FireLights() => _BrightestFirst = (one, other) => Strength(other).CompareTo(Strength(one));

    /// <summary>The light of a quad: a glow shines in its own colour, a puff in that of its fire.</summary>
    public static Vector3 Of(Vector3 color, float opacity, float glow, float heat, float size)
    {
        var hue = heat > 0 ? Vector3.Lerp(new Vector3(0.9f, 0.09f, 0.008f), new Vector3(1, 0.4f, 0.07f), Math.Min(heat, 1)) * heat * heat : color;
        return hue * opacity * glow * size * size;
    }

    public void Clear() => _Fires.Clear();

    public void Add(Vector3 position, Vector3 light)
    {
        float weight = light.X + light.Y + light.Z;
        if (weight <= 0)
            return;
        int near = _Fires.FindIndex(fire => Vector3.DistanceSquared(fire.Weighted / fire.Weight, position) < MergeDistance * MergeDistance);
        if (near < 0)
            _Fires.Add((position * weight, light, weight));
        else
            _Fires[near] = (_Fires[near].Weighted + position * weight, _Fires[near].Light + light, _Fires[near].Weight + weight);
    }

    public void Publish(ShaderValues globals, Vector3 camera)
    {
        Span<Vector4> places = stackalloc Vector4[MaxLights], lights = stackalloc Vector4[MaxLights];
        _Camera = camera;
        _Fires.Sort(_BrightestFirst);
        int count = Math.Min(_Fires.Count, MaxLights);
        for (int i = 0; i < count; i++)
        {
            places[i] = new Vector4(_Fires[i].Weighted / _Fires[i].Weight, 0);
            lights[i] = new Vector4(_Fires[i].Light, 0);
        }

        globals.Set("_FireCount", count);
        globals.Set("_FirePlaces", places);
        globals.Set("_FireLights", lights);
    }

    float Strength((Vector3 Weighted, Vector3 Light, float Weight) fire) =>
        fire.Weight / (Vector3.DistanceSquared(fire.Weighted / fire.Weight, _Camera) + 100);
}

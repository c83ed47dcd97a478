namespace Zeph.Models.Ships;

/// <summary>The shell of a surface ship, its main deck, and the bulwark and railing around it.</summary>
sealed class Hull(Shipyard yard) : ShipSection(yard)
{
    const int Stations = 40;

    /// <summary>The lines of the skin, from -1 at the keel over 0 at the water to 1 at the deck.</summary>
    static readonly float[] _Levels = [-1, -0.96f, -0.75f, -0.4f, 0, 0.25f, 0.5f, 0.75f, 1];

    public override void Build()
    {
        var frames = new Vector3[Stations + 1][];
        for (int i = 0; i <= Stations; i++)
        {
            float station = StationOf(i / (float)Stations);
            frames[i] = Array.ConvertAll(_Levels, level => PointOf(station, level));
        }

        Vector3[] edge = Array.ConvertAll(frames, frame => frame[^1]);
        Mesh.BothSides(() => Mesh.Loft(Paint.Hull, frames, closed: false, outward: Starboard));
        Close(Paint.Hull, frames[0], -Ahead);
        Close(Paint.Hull, frames[^1], Ahead);
        if (Layout.FlightDeck is not null)
            return;
        Close(Yard.Planking ?? Paint.Deck, edge, Up);
        Mesh.BothSides(() => Gunwale(edge));
        Mesh.Railing(edge[0] + Ahead * 0.03f, Mirrored(edge[0]) + Ahead * 0.03f);
        if (edge[^1].X > 0.05f)
            Mesh.Box(Paint.Wall, edge[^1] with { X = 0 } - Ahead * 0.02f, new Vector3(2 * edge[^1].X, BulwarkAt(edge[^1].Z), 0.04f));
    }

    /// <summary>Frames stand closer together towards the ends, and closest around a round stern.</summary>
    float StationOf(float frame)
    {
        const float SternFrames = 0.2f;
        if (Shape.Stern != SternForm.Round)
            return float.Lerp(frame, Maths.SmoothStep(0, 1, frame), 0.75f);
        if (frame < SternFrames)
            return HullOutline.RoundStern * (1 - MathF.Cos(frame / SternFrames * MathF.PI / 2));
        float ahead = (frame - SternFrames) / (1 - SternFrames), towardsBow = 2 * Maths.SmoothStep(-1, 1, ahead) - 1;
        return float.Lerp(HullOutline.RoundStern, 1, float.Lerp(ahead, towardsBow, 0.75f));
    }

    Vector3 PointOf(float station, float level)
    {
        // Deck height depends on z, and the stem's z on the height; a few rounds are enough for both.
        float stern = Along(-0.5f), z = Along(station - 0.5f), y = 0;
        for (int round = 0; round < 3; round++)
        {
            y = level * (level < 0 ? Outline.KeelDepth(z) : Outline.DeckHeight(z));
            z = float.Lerp(stern, Outline.StemAt(y), station);
        }

        return new Vector3(level <= -1 ? 0 : MathF.Max(0.012f, Outline.HalfWidth(z, y)), y, z);
    }

    /// <summary>Fills the space between a starboard line and its mirror image.</summary>
    void Close(Finish finish, Vector3[] line, Vector3 outward)
    {
        for (int i = 0; i + 1 < line.Length; i++)
            Mesh.Face(finish, outward, line[i], line[i + 1], Mirrored(line[i + 1]), Mirrored(line[i]));
    }

    void Gunwale(Vector3[] edge)
    {
        Vector3[] top = Array.ConvertAll(edge, point => point + Up * BulwarkAt(point.Z));
        Vector3[] innerTop = Array.ConvertAll(top, Inboard), innerFoot = Array.ConvertAll(edge, Inboard);
        Mesh.Loft(Paint.Hull, [edge, top], closed: false, outward: Starboard);
        Mesh.Loft(Paint.Light, [top, innerTop], closed: false, outward: Up);
        Mesh.Loft(Paint.Plain, [innerTop, innerFoot], closed: false, outward: -Starboard);
        for (int i = 0; i < Stations; i++)
        {
            if (BulwarkAt(edge[i].Z) < 0.1f && !Layout.IsBlocked(edge[i], new Vector2(0.08f, 0)))
                Mesh.Railing(innerFoot[i], innerFoot[i + 1], 0.17f);
        }

        static Vector3 Inboard(Vector3 point) => point with { X = MathF.Max(0, point.X - 0.035f) };
    }

    float BulwarkAt(float z) => 0.03f + (Shape.Bow == BowForm.Inverted ? 0 : 0.14f * Maths.SmoothStep(0.37f, 0.44f, z / Shape.Length));

    static Vector3 Mirrored(Vector3 point) => point with { X = -point.X };
}

namespace Zeph.Models.Shapes;

/// <summary>A box with cut corners and walls that lean in: the body of every house, funnel and turret.</summary>
/// <param name="Foot">The middle of its floor.</param>
/// <param name="Front">How far the front wall has moved in at the roof; Back and Side likewise.</param>
/// <param name="Cut">How much is cut off each corner.</param>
/// <param name="Nose">How much more is cut off the two front corners, across and along.</param>
public readonly record struct Prism(
    Vector3 Foot, Vector3 Size, float Front = 0, float Back = 0, float Side = 0, float Cut = 0.02f, Vector2 Nose = default)
{
    /// <summary>The numbers of the walls: wall i runs from corner i to corner i + 1 of <see cref="Plan"/>.</summary>
    public const int StarboardWall = 0, FrontWall = 2, PortWall = 4, BackWall = 6, Walls = 8;

    public float Roof => Foot.Y + Size.Y;

    /// <summary>The middle of the roof.</summary>
    public Vector3 Top => new(Foot.X, Roof, Foot.Z + (Back - Front) / 2);

    public Vector2 TopSize => new(Size.X - 2 * Side, Size.Z - Front - Back);

    /// <summary>The eight corners at a height, moved outwards by <paramref name="grow"/>.</summary>
    public Vector3[] Plan(float y, float grow = 0)
    {
        float rise = (y - Foot.Y) / Size.Y, half = Size.X / 2 - Side * rise + grow;
        float back = -Size.Z / 2 + Back * rise - grow, front = Size.Z / 2 - Front * rise + grow;
        float cut = MathF.Min(Cut, MathF.Min(half, (front - back) / 2) * 0.7f);
        float noseX = MathF.Min(cut + Nose.X, half * 0.9f), noseZ = MathF.Min(cut + Nose.Y, (front - back) * 0.6f);
        var middle = Foot with { Y = y };
        return
        [
            Corner(half, back + cut), Corner(half, front - noseZ), Corner(half - noseX, front), Corner(noseX - half, front),
            Corner(-half, front - noseZ), Corner(-half, back + cut), Corner(cut - half, back), Corner(half - cut, back),
        ];

        Vector3 Corner(float x, float z) => middle + new Vector3(x, 0, z);
    }

    public float WallLength(int wall, float y)
    {
        var plan = Plan(y);
        return Vector3.Distance(plan[wall], plan[(wall + 1) % Walls]);
    }

    /// <summary>A frame on a wall, at a share of its length: x along it, y up its slope, z out of it.</summary>
    public Matrix4x4 WallFrame(int wall, float along, float y)
    {
        Vector3[] low = Plan(y), high = Plan(y + 0.05f);
        int next = (wall + 1) % Walls;
        var origin = Vector3.Lerp(low[wall], low[next], along);
        var right = Vector3.Normalize(low[wall] - low[next]);
        var outward = Vector3.Normalize(Vector3.Cross(right, Vector3.Lerp(high[wall], high[next], along) - origin));
        var up = Vector3.Cross(outward, right);
        return Matrix4x4.Create(new Vector4(right, 0), new Vector4(up, 0), new Vector4(outward, 0), new Vector4(origin, 1));
    }

    /// <summary>Whether a rectangle reaches into the prism at a height.</summary>
    public bool Overlaps(float x, float z, Vector2 halfSize, float y)
    {
        float rise = Math.Clamp((y - Foot.Y) / Size.Y, 0, 1);
        return MathF.Abs(x - Foot.X) < Size.X / 2 - Side * rise + halfSize.X
            && z - halfSize.Y < Foot.Z + Size.Z / 2 - Front * rise && z + halfSize.Y > Foot.Z - Size.Z / 2 + Back * rise;
    }

    public bool RoofCovers(float x, float z)
    {
        float intoNose = z - (Top.Z + TopSize.Y / 2 - Cut - Nose.Y);
        float narrowing = intoNose > 0 ? intoNose * (Cut + Nose.X) / (Cut + Nose.Y) : 0;
        return Overlaps(x, z, new Vector2(-narrowing, 0), Roof);
    }
}

namespace Zeph.Air.Landing;

/// <summary>The piece of a ring around a ship in which a beach must lie for its craft to reach it.</summary>
public static class LandingSector
{
    /// <summary>Degrees from the first edge to the second, the short way.</summary>
    public static float Width(in this StraightLandingSectorData sector) => Maths.DeltaAngle(sector.StartAngle, sector.FinishAngle);

    /// <summary>Degrees from the bow.</summary>
    public static float MiddleAngle(in this StraightLandingSectorData sector) => sector.FinishAngle > sector.StartAngle
        ? (sector.StartAngle + sector.FinishAngle) / 2
        : sector.StartAngle + sector.Width() / 2;

    public static float MeanRadius(in this StraightLandingSectorData sector) => (sector.MinDistance + sector.MaxDistance) / 2;

    /// <summary>Whether a ship could send its craft to a beach.</summary>
    public static bool Reaches(in this StraightLandingSectorData sector, Vector3 ship, float heading, in WorldMatrix beach) =>
        sector.ObstacleTo(ship, heading, beach) is LandingObstacle.None;

    /// <summary>What a ship has to change first before it can send its craft to a beach.</summary>
    /// <param name="heading">The ship's, in degrees.</param>
    public static LandingObstacle ObstacleTo(in this StraightLandingSectorData sector, Vector3 ship, float heading, in WorldMatrix beach)
    {
        // Heights do not count. The distances are inclusive, the edges are exclusive.
        var way = beach.Position - ship;
        float distance = way.XZ().Length();
        if (distance > sector.MaxDistance)
            return LandingObstacle.TooFar;
        if (distance < sector.MinDistance)
            return LandingObstacle.TooNear;
        if (Vector3.Dot(way, beach.Forward) > 0)
            return LandingObstacle.Island;

        float offMiddle = MathF.Abs(Maths.DeltaAngle(heading + sector.MiddleAngle(), way.Heading()));
        return offMiddle < MathF.Abs(sector.Width()) / 2 ? LandingObstacle.None : LandingObstacle.Bearing;
    }
}

/// <summary>Why a ship cannot send its craft to a beach.</summary>
public enum LandingObstacle
{
    None,
    TooFar,
    TooNear,

    /// <summary>The beach faces away from the ship, and the craft would have to drive through the island.</summary>
    Island,

    /// <summary>The beach is on a side of the ship on which it has no ramp.</summary>
    Bearing,
}

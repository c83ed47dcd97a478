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

    /// <summary>Whether a ship could send its craft to a beach: from behind it they would have to drive through the island.</summary>
    public static bool Reaches(in this StraightLandingSectorData sector, Vector3 ship, float heading, in WorldMatrix beach) =>
        !IsBehind(ship, beach) && sector.Contains(heading, beach.Position - ship);

    /// <summary>Whether a beach that lies in the sector is out of reach only because the island is in between.</summary>
    public static bool IsCutOff(in this StraightLandingSectorData sector, Vector3 ship, float heading, in WorldMatrix beach) =>
        IsBehind(ship, beach) && sector.Contains(heading, beach.Position - ship);

    static bool IsBehind(Vector3 ship, in WorldMatrix beach) => Vector3.Dot(ship - beach.Position, beach.Forward) < 0;

    /// <summary>The distances are inclusive, the edges are exclusive.</summary>
    /// <param name="heading">The ship's, in degrees.</param>
    /// <param name="way">From the ship to the place; its height does not count.</param>
    static bool Contains(in this StraightLandingSectorData sector, float heading, Vector3 way)
    {
        float distance = way.XZ().Length();
        float offMiddle = MathF.Abs(Maths.DeltaAngle(heading + sector.MiddleAngle(), way.Heading()));
        return distance >= sector.MinDistance && distance <= sector.MaxDistance && offMiddle < MathF.Abs(sector.Width()) / 2;
    }
}

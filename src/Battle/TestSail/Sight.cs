using System.Collections.Immutable;

namespace Zeph.TestSail;

/// <summary>Says which ship the player looks at. Only the bearing counts, since the view dips towards the own ship.</summary>
static class Sight
{
    /// <summary>Degrees beside its bow or stern at which a ship still counts.</summary>
    const float Slack = 4;

    /// <summary>The nearest ship that the line of sight crosses, or else the one that it misses by least.</summary>
    public static TargetShip? Pick(ImmutableArray<TargetShip> targets, Transform eye)
    {
        TargetShip? best = null;
        var least = (Miss: Slack, Distance: 0f);
        foreach (var target in targets)
        {
            if (target.Readings is not { IsSunk: false } ship)
                continue;
            var way = (ship.Position - eye.Position).WithY(0);
            float halfWidth = Vector3.Cross(way.Normalized(), ship.Rotation.Forward()).Length() * target.Item.Model.Length / 2;
            float off = MathF.Abs(Maths.DeltaAngle(eye.Forward.Heading(), way.Heading()));
            var rank = (Maths.AtLeast(off - MathF.Atan2(halfWidth, way.Length()) * Maths.ToDegrees, 0), way.Length());
            if (rank.CompareTo(least) < 0)
                (best, least) = (target, rank);
        }

        return best;
    }
}

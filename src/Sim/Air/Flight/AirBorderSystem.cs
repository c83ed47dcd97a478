using Vantor.Bodies;
using Zeph.Physics.Border;

namespace Zeph.Air.Flight;

/// <summary>Beyond the edge of the map an airplane is turned back whichever way it faces, and a helicopter meets a headwind.</summary>
public sealed class AirBorderSystem : EntitySystem
{
    /// <summary>Metres beyond the edge that are still free, so that aircraft can attack a ship at the edge.</summary>
    const float Leeway = 25;

    /// <summary>Metres beyond the leeway over which an airplane's permitted headings narrow to the one that leads back.</summary>
    const float TurnDistance = 40;

    /// <summary>Metres per second squared, for each metre beyond the leeway.</summary>
    const float Headwind = 1;

    static readonly Query _Aircraft = Query.All<LocalTag, SquadronParticipantMoveTaskData, BodyVelocity>().None<DeadTag, KamikazeTag>();

    protected override void OnUpdate()
    {
        var border = new BorderPolygon(World);
        if (!border.IsClosed)
            return;

        foreach (var aircraft in World.Each(_Aircraft))
        {
            // All use their leader's position, so that the formation turns as one.
            ref var task = ref World.Get<SquadronParticipantMoveTaskData>(aircraft);
            if (!World.TryGet(task.LeaderEntity, out TransformData leader) || border.Contains(leader.Position.XZ()))
                continue;

            var wayBack = border.WayFrom(leader.Position.XZ()).AtHeight(0);
            float excess = MathF.Max(wayBack.Length() - Leeway, 0);
            if (World.Has<HelicopterTag>(aircraft))
                World.Get<BodyVelocity>(aircraft).Linear += wayBack.Normalized() * (Headwind * excess * DeltaTime);
            else
                task.LookDirection = TurnedBack(task.LookDirection, wayBack, excess);
        }
    }

    static Vector3 TurnedBack(Vector3 look, Vector3 wayBack, float excess)
    {
        float allowed = 180 * (1 - Maths.Clamp01(excess / TurnDistance));
        float off = Maths.DeltaAngle(wayBack.Heading(), look.Heading());
        return Rotations.AngleAxis(Maths.Clamp(off, -allowed, allowed) - off, Vectors.Up).Rotate(look);
    }
}

using Vantor.Bodies;
using Zeph.Physics.Border;

namespace Zeph.Air.Flight;

/// <summary>Beyond the edge of the map an airplane is turned back whatever way it looks, and a helicopter meets a headwind.</summary>
public sealed class AirBorderSystem : EntitySystem
{
    /// <summary>Metres beyond the edge that are still free, for a run on a ship that lies at it.</summary>
    const float Leeway = 25;

    /// <summary>Over so many further metres the headings that are left to an airplane narrow to the one that leads back.</summary>
    const float TurnDistance = 40;

    /// <summary>Metres a second squared for each metre beyond the leeway.</summary>
    const float Headwind = 1;

    static readonly Query _Aircraft = Query.All<LocalTag, SquadronParticipantMoveTaskData, BodyVelocity>().None<DeadTag, KamikazeTag>();

    protected override void OnUpdate()
    {
        var border = new MapBorder(World);
        if (!border.IsClosed)
            return;

        foreach (var aircraft in World.Each(_Aircraft))
        {
            // All go by their leader's place, so that the formation turns as one.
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

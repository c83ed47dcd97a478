namespace Zeph.Weapons.Targeting;

/// <summary>Turns a pawn's sector crosshair after its sight, and finds the sector that it then points into.</summary>
public sealed class SectorCrosshairSystem : EntitySystem
{
    const int NoSector = -1;

    /// <summary>A forward axis whose squared length is less has not been set yet.</summary>
    const float MinSightSquared = 0.1f;

    /// <summary>A sight with less than this along the water looks straight down and has no bearing.</summary>
    const float MinLevelPart = 0.01f;

    static readonly Query _Pawns = Query.All<SectorCrosshairData, CurrentActiveSectorData, SectorData, SightData, TransformData>();

    protected override void OnUpdate()
    {
        foreach (var pawn in World.Each(_Pawns))
        {
            var forward = World.Get<SightData>(pawn).Forward;
            if (!(forward.LengthSquared() >= MinSightSquared))
                continue;

            ref var crosshair = ref World.Get<SectorCrosshairData>(pawn);
            float heading = crosshair.Direction.Heading();
            if (forward.XZ().Length() >= MinLevelPart)
                heading = Maths.MoveTowardsAngle(heading, forward.Heading(), crosshair.RotationSpeed * DeltaTime);
            crosshair.Direction = Rotations.AngleAxis(heading, Vectors.Up).Forward();

            float bearing = Maths.DeltaAngle(World.Get<TransformData>(pawn).Forward.Heading(), heading);
            World.Get<CurrentActiveSectorData>(pawn).ActiveSectorId = SectorAt(World.Buffer<SectorData>(pawn), bearing);
        }
    }

    static int SectorAt(Buffer<SectorData> sectors, float bearing)
    {
        for (int index = 0; index < sectors.Count; index++)
        {
            if (sectors[index].Contains(bearing))
                return index;
        }

        return NoSector;
    }
}

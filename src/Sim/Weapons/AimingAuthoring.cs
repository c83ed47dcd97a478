namespace Zeph.Weapons;

/// <summary>Lets a weapon turn; angles are degrees.</summary>
public sealed class RotationDataAuthoring : Authoring
{
    public required SceneObject RotationRoot;
    public float RotationRange = 360;
    public float RotationSpeed = 45;
    public bool CheckAimed;

    public override void Bake(Baker baker)
    {
        baker.Add(new RotationData
        {
            RotationRoot = baker.EntityOf(RotationRoot),
            RotationRange = RotationRange,
            RotationSpeed = RotationSpeed,
            CheckAimed = CheckAimed,
        });
        baker.Add<WeaponViewRotationData>();
    }
}

/// <summary>Lets a weapon raise its barrels; the limits are degrees above the horizon.</summary>
public sealed class ElevationDataAuthoring : Authoring
{
    public required SceneObject ElevationRoot;
    public float MinAngle = -45;
    public float MaxAngle = 45;
    public float ElevationSpeed = 10;

    /// <summary>A turn about x, so a negative one raises the barrels.</summary>
    public float InitialAngle;

    public bool CheckAimed;

    public override void Bake(Baker baker) => baker.Add(new ElevationData
    {
        MinAngle = MinAngle,
        MaxAngle = MaxAngle,
        ElevationSpeed = ElevationSpeed,
        CurrentAngle = InitialAngle,
        ElevationRoot = baker.EntityOf(ElevationRoot),
        CheckAimed = CheckAimed,
    });
}

/// <summary>The crosshair of a weapon or launcher.</summary>
public sealed class CrosshairTypeDataAuthoring : Authoring
{
    public CrosshairType Crosshair;

    public override void Bake(Baker baker) => baker.Add(new CrosshairTypeData { Crosshair = Crosshair });
}

/// <summary>Lets a weapon lead a moving target.</summary>
public sealed class PredictionShootAuthoring : ComponentAuthoring<PredictionShootTag>;

/// <summary>The line along a body that guns aim at.</summary>
public sealed class AimRailDataAuthoring : Authoring
{
    public new required SceneObject Start;
    public required SceneObject End;

    public override void Bake(Baker baker) => baker.Add(new AimRailData
    {
        Start = baker.EntityOf(Start),
        End = baker.EntityOf(End),
        LocalMidPoint = (Start.Transform.Position + End.Transform.Position) / 2,
        Length = Vector3.Distance(Start.Transform.Position, End.Transform.Position),
    });
}

/// <summary>The sectors into which a pawn fires torpedo spreads.</summary>
public sealed class SectorDataAuthoring : Authoring
{
    public List<SectorData> Sectors = [];

    /// <summary>Degrees a second.</summary>
    public float CrosshairRotationSpeed = 1;

    public float TargetOffset = 15;

    public override void Bake(Baker baker)
    {
        baker.Add(new CurrentActiveSectorData { ActiveSectorId = -1 });
        baker.Add(new SectorCrosshairData
        {
            Direction = Vectors.Forward,
            RotationSpeed = CrosshairRotationSpeed,
            TargetOffset = TargetOffset,
        });
        baker.AddBuffer(Sectors);
    }
}

/// <summary>On a socket: the sector into which its torpedo tubes fire.</summary>
public sealed class SectorRestrictionDataAuthoring : Authoring
{
    public int ActiveSectorId;
    public int IndexInSector;
    public int WeaponInSector = 1;

    public override void Bake(Baker baker) => baker.Add(new SectorRestrictionData
    {
        ActiveSectorId = ActiveSectorId,
        IndexInSector = IndexInSector,
        WeaponInSector = WeaponInSector,
    });
}

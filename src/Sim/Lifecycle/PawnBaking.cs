namespace Zeph.Lifecycle;

/// <summary>Sets of components that the converters of several kinds of pawn add alike.</summary>
static class PawnBaking
{
    /// <summary>The pawn can be steered and followed by the camera, and it collides once the delay has passed.</summary>
    public static void AddControl(this Baker baker, float collisionDelay)
    {
        baker.Add<Controlable>();
        baker.Add<CameraTargetData>();
        baker.Add<CameraDirection>();
        baker.Add<CollisionTag>();
        baker.Add(new CollisionEnableDelayData { TimeToEnable = collisionDelay });
    }

    /// <summary>What every pawn needs that starts from a ship's deck.</summary>
    public static void AddLaunchedPawn(this Baker baker, float collisionDelay)
    {
        baker.AddControl(collisionDelay);
        baker.Add<PawnTag>();
        baker.Add<NeedInitialize>();
        baker.AddBuffer<IgnoreCollisionData>();
        baker.Add<RammingTag>();
    }

    /// <summary>What ships and escorts have in common.</summary>
    public static void AddVessel(this Baker baker, bool defaultBuoyancy)
    {
        baker.Add<ShipTag>();
        baker.Add<ShipTrailViewData>();
        baker.AddBuffer<StatModificationElement>();
        baker.AddBuffer<ModifiedStatElement>();
        baker.Add<RecalculateStatTag>();
        baker.AddBuffer<AIBuffElementData>();
        baker.Add<MarkedTargetByLocalPlayerTag>();
        baker.AddBuffer<MarkedTargetByPlayer>();
        if (defaultBuoyancy)
            baker.Add<DefaultBuoyancy>();
    }

    /// <summary>The entity can be seen and aimed at.</summary>
    public static void AddVisibility(this Baker baker)
    {
        baker.Add<DetectableTag>();
        baker.Add<DetectionData>();
        baker.Add<FocusData>();
        baker.AddBuffer<Detected>();
    }

    /// <summary>The entity can be seen, and sees others.</summary>
    public static void AddSight(this Baker baker)
    {
        baker.AddVisibility();
        baker.Add<DetectionFeeData>();
        baker.Add<ScoutedFeeData>();
        baker.AddBuffer<DetectionTarget>();
        baker.AddBuffer<SelfVisibleTarget>();
        baker.AddBuffer<ResultVisibleTarget>();
        baker.AddBuffer<PreviousVisibleTarget>();
        baker.AddBuffer<PossibleTarget>();
        baker.AddBuffer<GhostTarget>();
    }
}

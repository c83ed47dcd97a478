/*
 * Turns the values set on an airplane into the components that the flight, border and ocean
 * systems query. The three authorings don't call each other: one marks the pawn as an airplane,
 * one supplies its flight model and the matching view data, and one adds the settings for a
 * vertical start.
 */
namespace Zeph.Air;

/// <summary>Makes a pawn an airplane.</summary>
public sealed class AirplaneAuthoring : Authoring
{
    public override void Bake(Baker baker)
    {
        baker.AddLaunchedPawn(collisionDelay: 0.5f);
        baker.Add<AirplaneTag>();
        baker.Add<SquadronMemberTag>();
        // AirPawnOceanCollisionSystem compares the airplane's height with this sampler's result;
        // without the component its query would pass the airplane over, and contact with the sea
        // would go unreported.
        baker.Add(new OceanSampler { Options = OceanSampleOptions.RawPosition });
    }
}

/// <summary>How an airplane flies.</summary>
public sealed class AirplaneMoveAuthoring : Authoring
{
    const float AirDensity = 15;

    public float TimeToStart = 2;
    public float DefaultForceMod = 0.5f;
    public float MinForce = 50;
    public float MaxForce = 150;
    /// <summary>
    /// Bake limits this to the range 0 to 1, so the default of 10 is stored as 1 and only values
    /// below 1 make a difference.
    /// </summary>
    public float ChangeForceSpeed = 10;
    public float AggressiveTurnAngle = 25;
    public float MaxAngularSpeedMult = 1;
    public Vector3 MaxAngularSpeed;
    public PIDController Yaw;
    public PIDController Pitch;
    public PIDController Roll;
    public PIDController CompensateController;
    public float CorridorBottom = 10;
    public float CorridorTop = 210;
    public float CorridorMovementPredictionTime = 0.15f;
    public float CorridorInputPredictionTime = 0.15f;

    public override void Bake(Baker baker)
    {
        // X limits pitch, Y yaw and Z roll. The one multiplier scales all three, so their ratios
        // stay the same.
        var rates = MaxAngularSpeed * MaxAngularSpeedMult;
        // The starting force lies midway between the limits: (50 + 150) / 2 = 100 with the
        // defaults.
        float force = (MinForce + MaxForce) / 2;
        baker.Add<MoveData>();
        // AirBorderSystem steers through this component, so an airplane without it would not be
        // turned back at the edge of the map.
        baker.Add<SquadronParticipantMoveTaskData>();
        baker.Add<AirplaneVisibilityViewData>();
        baker.Add(new TakeOffData { TimeToStart = TimeToStart });
        baker.Add(new AirplaneMovementData
        {
            DefaultForceMod = DefaultForceMod,
            MinForce = MinForce,
            MaxForce = MaxForce,
            // A share of the gap in each step: above 1 the throttle would swing ever wider.
            ChangeForceSpeed = Maths.Clamp01(ChangeForceSpeed),
            PitchController = Pitch,
            YawController = Yaw,
            RollController = Roll,
            MaxPitchSpeed = rates.X,
            MaxYawSpeed = rates.Y,
            MaxRollSpeed = rates.Z,
            AggressiveTurnAngle = AggressiveTurnAngle,
            CorridorTop = CorridorTop,
            CorridorBottom = CorridorBottom,
            CorridorMovementPredictionTime = CorridorMovementPredictionTime,
            CorridorInputPredictionTime = CorridorInputPredictionTime,
            CurrentForce = force,
            AirDensity = AirDensity,
            CompensateController = CompensateController,
        });
        // Gets the same limits and starting force as the flight model, so that the views begin in
        // step with it. A change to either set of values belongs in both.
        baker.Add(new AirMovementViewData
        {
            MinForce = MinForce,
            MaxForce = MaxForce,
            MaxPitchSpeed = rates.X,
            MaxRollSpeed = rates.Z,
            CurrentForce = force,
        });
    }
}

/// <summary>Lets an airplane rise straight off the deck.</summary>
public sealed class VerticalStartAuthoring : Authoring
{
    public PIDController LiftController;
    public float TargetAltitude;
    public float LiftForce = 15;

    /// <summary>
    /// Initialized and StartPosition are left at their defaults, so a new airplane begins with its
    /// vertical start not yet initialized.
    /// </summary>
    public override void Bake(Baker baker) =>
        baker.Add(new VerticalStartData { LiftController = LiftController, TargetAltitude = TargetAltitude, LiftForce = LiftForce });
}

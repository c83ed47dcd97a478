/*
 * Turns authored settings into the components of a helicopter pawn: one authoring adds what marks
 * and launches it, the other the flight model that HelicopterMoveSystem runs on.
 */
namespace Zeph.Air;

/// <summary>Makes a pawn a helicopter.</summary>
public sealed class HelicopterAuthoring : Authoring
{
    public override void Bake(Baker baker)
    {
        baker.AddLaunchedPawn(collisionDelay: 0.2f);
        baker.Add<HelicopterTag>();
        baker.Add<SquadronMemberTag>();
        baker.Add(new OceanSampler { Options = OceanSampleOptions.RawPosition });
        // While this is enabled, HelicopterMoveSystem gives neither lift nor push.
        baker.Add(new BlockSpawnData { TimeToStart = 1 });
    }
}

/// <summary>How a helicopter flies.</summary>
public sealed class HelicopterMoveAuthoring : Authoring
{
    public float LiftPower = 30;
    public PIDController LiftController;
    public float AnglePower = 0.02f;
    public PIDController AngleController;
    /// <summary>
    /// Left at zero, it stops all turning, since HelicopterMoveSystem clamps the rates to it.
    /// </summary>
    public Vector3 MaxAngularSpeed;
    public float MovePower = 80;
    /// <summary>
    /// Takes effect as a boost only above 1, and must not be 0, because the pitch is divided by it.
    /// </summary>
    public float ForwardMoveKoef = 1;
    /// <summary>
    /// Share of the gap closed per step: from rest towards 80, the power goes 8, 15.2 and so on.
    /// </summary>
    public float MovePowerLerp = 0.1f;
    public float AirDensity = 15;
    public float MaxTiltAngleX = 30;
    public float MaxTiltAngleZ = 30;
    public float TiltLerp = 0.045f;
    public float TiltRotationAngleKoef = 0.2f;
    public PIDController TiltController;
    public PIDController CompensateController;
    /// <summary>
    /// At 0.5 and full lean, the look-ahead ray points 45 degrees down.
    /// </summary>
    public float AltitudePredictionForce = 0.5f;

    public override void Bake(Baker baker)
    {
        baker.Add<MoveData>();
        baker.Add(new HelicopterAltitudeData { AltitudePredictionForce = AltitudePredictionForce });
        // Turn skips a zero direction, so a heading is given from the start.
        baker.Add(new SquadronParticipantMoveTaskData { LookDirection = Vector3.UnitX });
        baker.Add(new HelicopterMovementData
        {
            MovePower = MovePower,
            ForwardMoveCoef = ForwardMoveKoef,
            LiftPower = LiftPower,
            AnglePower = AnglePower,
            MaxTiltAngleX = MaxTiltAngleX,
            MaxTiltAngleZ = MaxTiltAngleZ,
            MaxAngularSpeed = MaxAngularSpeed,
            LiftController = LiftController,
            AngleController = AngleController,
            TiltController = TiltController,
            CompensateController = CompensateController,
            AirDensity = AirDensity,
            MoveForceLerp = MovePowerLerp,
            TiltLerp = TiltLerp,
            AngleK = TiltRotationAngleKoef,
        });
    }
}

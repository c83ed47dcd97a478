namespace Zeph.Physics;

/// <summary>Makes a pawn a player's ship. What escorts have as well is given to both in <see cref="PawnBaking.AddVessel"/>.</summary>
public sealed class ShipAuthoring : Authoring
{
    public bool DefaultBuoyancy = true;

    /// <summary>The places of the ship's escorts.</summary>
    public List<SceneObject> Positions = [];

    public override void Bake(Baker baker)
    {
        baker.AddVessel(DefaultBuoyancy);
        baker.AddControl(collisionDelay: 0);
        baker.Add<MainPawnTag>();
        baker.Add<OutlineTag>();
        baker.AddBuffer<LaunchedHeavyRocketElement>();
        baker.AddBuffer<HelicopterTakeOffQueueElement>();
        baker.AddBuffer<VerticalTakeOffQueueElement>();
        baker.AddBuffer(Positions.Select(place => new SatelliteRelativePositionElement { Offset = place.Transform.LocalPosition }));
    }
}

/// <summary>Connects a hull with its engine and its rudder.</summary>
public sealed class ShipMovementAuthoring : Authoring
{
    public required SceneObject Engine;
    public required SceneObject Rudder;

    public override void Bake(Baker baker)
    {
        baker.Add(new ShipControlsData { Engine = baker.EntityOf(Engine), Rudder = baker.EntityOf(Rudder) });
        baker.Add<MoveData>();
        baker.Add<RecalculateEnginePowerTag>();
    }
}

/// <summary>The point at which a hull is pushed.</summary>
public sealed class EngineAuthoring : Authoring
{
    public float MaxVelocity = 3;

    public override void Bake(Baker baker) => baker.Add(new Engine { MaxVelocity = MaxVelocity });
}

/// <summary>A hull's rudder; angles are degrees.</summary>
public sealed class RudderAuthoring : Authoring
{
    public float RudderAngleSpeed = 15;
    public float SteerSurface = 25;
    public float MaxRudderAngle = 65;
    public float ApplyEngineRotation = 0.5f;

    public override void Bake(Baker baker) => baker.Add(new Rudder
    {
        RudderAngleSpeed = RudderAngleSpeed,
        CurrentRudderAngleSpeed = RudderAngleSpeed,
        SteerSurface = SteerSurface,
        MaxRudderAngle = MaxRudderAngle,
        CurrentMaxRudderAngle = MaxRudderAngle,
        ApplyEngineRotation = ApplyEngineRotation,
        CurrentApplyEngineRotation = ApplyEngineRotation,
    });
}

/// <summary>Gives a wing ship the view data of an airplane, and a throttle that follows its steering.</summary>
public sealed class WignShipAuthoring : Authoring
{
    public float MinForce = 50;
    public float MaxForce = 150;
    public Vector3 MaxAngularSpeed;

    public override void Bake(Baker baker)
    {
        baker.Add(new AirMovementViewData
        {
            MinForce = MinForce,
            MaxForce = MaxForce,
            MaxPitchSpeed = MaxAngularSpeed.X,
            MaxRollSpeed = MaxAngularSpeed.Z,
            CurrentForce = (MinForce + MaxForce) / 2,
        });
        baker.Add<InfluenceDirectionOnThrottle>();
    }
}

/// <summary>How a dead hull goes down.</summary>
public sealed class ShipSinkAuthoring : Authoring
{
    public float SinkDuration = 7.5f;
    public float SensorSinkSpeed = 0.07f;

    public override void Bake(Baker baker) =>
        baker.Add(new SinkConfigData { SinkDuration = SinkDuration, SensorSinkSpeed = SensorSinkSpeed });
}

/// <summary>A wall of the first lesson.</summary>
public sealed class CollisionWallAuthoring : ComponentAuthoring<CollisionWallTag>;

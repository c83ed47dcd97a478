namespace Zeph.Physics;

/// <summary>The pawn is a ship; escorts carry it too.</summary>
public struct ShipTag : IComponent;

/// <summary>A ship's engine, on a separate entity at the point where it pushes.</summary>
public struct Engine : IComponent
{
    /// <summary>Metres a second at full throttle.</summary>
    public float MaxVelocity;

    public float MaxEnginePower;
    public float CurrentEnginePower;
    public float SelectedGear;
    [LocalOnly] public float MoveThrottle;
    [LocalOnly] public float TurnThrottle;

    public readonly float Throttle => MoveThrottle + TurnThrottle;

    /// <summary>Sets the telegraph, which has two gears ahead and one astern, to what a captain without one has ordered.</summary>
    public void SelectGearFor(float throttle) => SelectedGear = MathF.Round(throttle > 0 ? 2 * throttle : throttle);
}

/// <summary>A ship's rudder, in degrees; the <c>Current</c> twins hold the designed values after stat modifications.</summary>
public struct Rudder : IComponent
{
    public float RudderAngleSpeed;
    public float CurrentRudderAngleSpeed;
    public float SteerSurface;
    public float MaxRudderAngle;
    public float CurrentMaxRudderAngle;
    public float ApplyEngineRotation;
    public float CurrentApplyEngineRotation;

    /// <summary>The current angle of the blade.</summary>
    [LocalOnly] public float CurrentRudderAngle;

    /// <summary>The helm, from -1 to 1.</summary>
    [LocalOnly] public float InputRudder;

    /// <summary>The heading that the ship keeps while its blade stands amidships, and the seconds until it takes one.</summary>
    [LocalOnly] public float Course, SettlingTime;
}

/// <summary>The engine and rudder entities of a ship.</summary>
public struct ShipControlsData : IComponent
{
    public Entity Engine;
    public Entity Rudder;

    /// <summary>The border visibly swings her back to open water, or holds her against her rudder.</summary>
    public bool IsTurnedByBorder;
}

/// <summary>The engine's power is to be worked out again from mass and drag.</summary>
public struct RecalculateEnginePowerTag : IComponent;

/// <summary>On a wing ship: steering changes the throttle.</summary>
public struct InfluenceDirectionOnThrottle : IComponent;

/// <summary>Holds a ship in the hangar at a fixed place (x, z) and heading.</summary>
public struct ShipAnchorData : IComponent
{
    public Vector2 ShipFixPosition;
    public float ShipYRotation;
}

/// <summary>Request: put a pawn and its squadron at a pose at once.</summary>
public struct TeleportationData : IComponent
{
    public Entity TargetEntity;
    public Vector3 TargetPosition;
    public Vector3 CameraForward;
    public Quaternion TargetRotation;
}

/// <summary>What wake, engine sound and gauges need of a ship, copied each frame.</summary>
public struct ShipTrailViewData : IComponent
{
    public Vector3 TransformForward;
    public Vector3 LinearVelocity;
    public float EngineMaxVelocity;
    public float EngineThrottle;
    public float EngineMoveThrottle;
    public float CurrentRudderAngle;
    public float MaxRudderAngle;
    public Vector3 FrontSensorPosition;
    public float FrontSensorSampleY;
}

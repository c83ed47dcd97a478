namespace Zeph.Items.Records;

/// <summary>How a hull floats, drives and turns.</summary>
public sealed record ShipHandling
{
    public required float Mass { get; init; }

    /// <summary>Metres a second.</summary>
    public required float MaxVelocity { get; init; }

    /// <summary>Degrees a second.</summary>
    public required float RudderAngleSpeed { get; init; }

    public required float MaxRudderAngle { get; init; }

    /// <summary>The rudder's side force. At about half the mass a ship does not skid.</summary>
    public required float SteerSurface { get; init; }

    /// <summary>How far the engine's thrust turns with the rudder.</summary>
    public required float ApplyEngineRotation { get; init; }

    /// <summary>The share of the buoyancy that is used at rest, between 0 and 1.</summary>
    public required float ShipDraft { get; init; }

    /// <summary>Drag sideways, upward and ahead.</summary>
    public required Vector3 DragValue { get; init; }

    /// <summary>
    /// The heel in a turn: outward, or inward if negative. Multiplied by the mass, 130 heels a destroyer by 5°; keep it under 200.
    /// </summary>
    public required float RollCoeff { get; init; }

    /// <summary>How far the centre of mass is below the waterline.</summary>
    public float CenterOfMassDepth { get; init; } = 0.3f;

    /// <summary>The share of speed lost per second, in addition to drag.</summary>
    public float LinearDamping { get; init; } = 0.01f;

    public float AngularDamping { get; init; } = 0.05f;
}

/// <summary>How a pawn withstands fire, flooding and hits on its magazines, and how a hull sinks. Resistances are probabilities.</summary>
public sealed record Survival
{
    public float FireResistance { get; init; }
    public float SinkResistance { get; init; }
    public int StatusEffectSectorCount { get; init; } = 1;
    public float AmmoDetonationResistance { get; init; } = 1;

    /// <summary>The share of the remaining health that a detonation takes.</summary>
    public float AmmoDetonationDamagePercent { get; init; }

    public float SinkDuration { get; init; } = 7.5f;
    public float SensorSinkSpeed { get; init; } = 0.07f;
}

/// <summary>How a submarine dives: it stays (draft × <c>DiveMassCoeff</c> - 1) / 0.057 metres deep.</summary>
public sealed record Diving(float DiveMassCoeff, float DiveTimeout, float OxygenMax, float Rate, float Recovery);

namespace Zeph.Physics;

/// <summary>How many seconds a dead ship takes to flood, and how fast a flooded sensor loses integrity.</summary>
public struct SinkConfigData : IComponent
{
    public float SinkDuration;
    public float SensorSinkSpeed;
}

/// <summary>A sinking in progress: sensors flood in groups, outward from the fatal hit.</summary>
public struct SinkShipData : IComponent
{
    public float ShipSizeKoeff;
    public int StartSensorsCount;
    public int SensorGroupSize;
    public Vector3 DestructionPosition;
    public TimerData Timer;
}

/// <summary>On a flooding sensor: the integrity that it sinks to, and how fast.</summary>
public struct SinkSensorData : IComponent
{
    public float MinIntegrity;
    public float Speed;
}

/// <summary>The ship is sinking.</summary>
public struct SinkTag : IComponent;

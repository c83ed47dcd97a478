namespace Zeph.Physics;

/// <summary>A body that floats on a ring of sensors.</summary>
public struct BuoyantBody : IComponent
{
    /// <summary>Drag along each local axis.</summary>
    public Vector3 DragValue;

    public float OceanSpeedDragCoeff;
    public float RollCoeff;
    public float CurrentRollCoeff;
    public float Volume;

    /// <summary>No length: the share of the sensors' height that is under water at rest.</summary>
    public float ShipDraft;

    public Entity CenterOfMass;
    public float SubmersionRate;

    /// <summary>The drag impulses of all sensors in this fixed step, in world axes.</summary>
    public Vector3 DragSum;

    /// <summary>Drag set by a stat modification, 0 for none.</summary>
    public float BustDrag;

    public float CurrentBustDrag;
}

/// <summary>A point on the hull that samples the sea and pushes its body up.</summary>
public struct BuoyancySensor : IComponent
{
    public Entity BuoyantBody;
    public float Height;

    /// <summary>1 when intact, less when flooded.</summary>
    public float Integrity;

    public float DragMult;
    public Vector3 LocalPosition;
    public Vector3 DragImpulse;
    public Vector3 WorldPosition;

    /// <summary>0 when dry, 1 when fully under water.</summary>
    public float SubmersionRate;

    public Vector3 SubmersionCenter;
}

/// <summary>One sensor of a body; the first is at the bow.</summary>
public struct BuoyancySensorElement : IBufferElement
{
    public Entity Entity;
}

/// <summary>Marks the entity whose position is its body's centre of mass.</summary>
public struct CenterOfMass : IComponent;

/// <summary>The body's centre of mass is to be taken from its marker again.</summary>
public struct RecalculateCenterOfMassTag : IComponent;

/// <summary>The body's volume is to be worked out again from mass and draft.</summary>
public struct RecalculateVolumeTag : IComponent, IEnableable;

/// <summary>The body floats as a displacement hull.</summary>
public struct DefaultBuoyancy : IComponent;

/// <summary>A wing ship's hull rises out of the water between two speeds (metres a second).</summary>
public struct GlideBuoyancyData : IComponent
{
    public float SamplerHeight;
    public float MinSpeed;
    public float MaxSpeed;
    public float CurrentHeight;
}

/// <summary>The strength of the force that rights a capsized ship.</summary>
public struct FixRolloverData : IComponent
{
    public float ForceMult;
    public bool IsRollTest;
    public ShipRollTest RollTestType;
}

/// <summary>How far a roll test throws the ship over.</summary>
public enum ShipRollTest
{
    R180,
    R90,
}

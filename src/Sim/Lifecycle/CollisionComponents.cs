namespace Zeph.Lifecycle;

/// <summary>The pawn's contacts are turned into collision events.</summary>
public struct CollisionTag : IComponent, IEnableable;

/// <summary>While enabled, the pawn's collisions are off for this many seconds more.</summary>
public struct CollisionEnableDelayData : IComponent, IEnableable
{
    public float TimeToEnable;
}

/// <summary>An entity whose contacts with this pawn are ignored, such as its carrier.</summary>
public struct IgnoreCollisionData : IBufferElement
{
    public Entity Entity;
}

/// <summary>Event: two bodies touch.</summary>
public struct CollisionEventData : IComponent
{
    public Entity EntityA;
    public Entity EntityB;
    public uint PhysicsCategoryEntityA;
    public uint PhysicsCategoryEntityB;
}

/// <summary>Event: a dead pawn touched something.</summary>
public struct DeadCollisionEvent : IComponent
{
    public Entity DeadEntity;
    public Entity CollisionEntity;
    public uint DeadPhysicsCategory;
    public uint CollisionPhysicsCategory;
}

/// <summary>Event: one pawn rammed another.</summary>
public struct RammingEvent : IComponent
{
    public Entity EntityA;
    public Entity EntityB;
}

/// <summary>The pawn can ram.</summary>
public struct RammingTag : IComponent;

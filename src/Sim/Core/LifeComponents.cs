namespace Zeph.Core;

/// <summary>The entity goes, with its linked group, at the start of the next frame.</summary>
public struct RemoveTag : IComponent;

/// <summary>Seconds until the entity is given <see cref="RemoveTag"/>.</summary>
public struct LifeTimeData : IComponent
{
    public float LifeTime;
}

/// <summary>The pawn or ability has yet to pass its initialisation systems.</summary>
public struct NeedInitialize : IComponent, IEnableable;

/// <summary>The linked group is to be rebuilt from the transform hierarchy.</summary>
public struct RecalculateLinkedEntityGroupTag : IComponent, IEnableable;

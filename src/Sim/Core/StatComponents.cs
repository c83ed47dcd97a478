using Quill.Protocol;

namespace Zeph.Core;

/// <summary>Request: add one stat modification to a pawn.</summary>
public struct AddStatModificationIntention : IComponent
{
    public Entity Source;
    public Entity Target;
    public StatModificationId StatModificationId;
    public StatModificationType ModificationType;
    public StatType StatType;
    public float ModificationValue;
}

/// <summary>Request: take a stat modification off a pawn.</summary>
public struct RemoveStatModificationIntention : IComponent
{
    public Entity Source;
    public Entity Target;
    public StatModificationId StatModificationId;
}

/// <summary>A modification in force on the pawn.</summary>
public struct StatModificationElement : IBufferElement
{
    public StatModificationId StatModificationId;
    public StatModificationType ModificationType;
    public StatType StatType;
    public float ModificationValue;
}

/// <summary>A stat that the last recalculation changed.</summary>
public struct ModifiedStatElement : IBufferElement
{
    public StatType StatType;
}

/// <summary>The pawn's stats are to be recalculated.</summary>
public struct RecalculateStatTag : IComponent, IEnableable;

/// <summary>Singleton: hands out the ids of modifications that the room does not know of.</summary>
public struct StatModifierIdAllocatorData : IComponent
{
    public StatModificationId LastAllocatedValue;

    public StatModificationId GetNextId() => LastAllocatedValue = LastAllocatedValue.GetNextLocalId();
}

namespace Zeph.Bots.Tasks;

/// <summary>Whether the target exists, if only as a wreck.</summary>
[UnusedByGame]
public sealed class EntityValid : TargetCondition
{
    protected override bool OnCheck() => World.Exists(Other);
}

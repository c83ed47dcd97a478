namespace TamberLib.Fleet.Upgrades;

/// <summary>The tier of a merged item.</summary>
[MessagePackObject]
[UnusedByGame]
public sealed class MergeItemState
{
    [Key(0)] public int MergeTier;
}

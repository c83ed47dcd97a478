namespace Zeph.Core;

/// <summary>Scale and mirroring of the view of a socketed item.</summary>
public struct ScaleViewData : IComponent, IEnableable
{
    public float Scale;
    public Bool3 InvertAxis;
}

/// <summary>How many parked vehicles a launcher shows at most.</summary>
public struct ViewMaxCountData : IComponent
{
    public byte MaxViewCount;
}

/// <summary>The weapon's view hangs on this bone of its pawn's view.</summary>
public struct BoneOnViewData : IComponent
{
    public string BoneId;
}

/// <summary>What a pawn's world marker shows, copied each frame.</summary>
public struct PawnMarkerViewData : IComponent
{
    public bool IsDead;
    public float RawHealth;
    public float HealthApproved;
    public float MaxHealth;
    public Entity LeaderEntity;
}

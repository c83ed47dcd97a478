namespace Zeph.Profile.Inventory;

/// <summary>The ranks of ships and items.</summary>
[NotBuilt]
public sealed class RankService
{
    public float GetRank(string templateId, bool tryFromItem) => 0;
}

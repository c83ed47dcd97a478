namespace Zeph.Pass;

/// <summary>The season, level and rewards of the battle pass.</summary>
[NotBuilt]
public sealed class BattlePassService
{
    public void OnLoad() { }
}

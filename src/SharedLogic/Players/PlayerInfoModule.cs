namespace TamberLib.Players;

/// <summary>What the player's state says about the player.</summary>
[NotBuilt]
public sealed class PlayerInfoModule
{
    public int BattlesCount { get; set; }

    public void IncrementBattlesStarts() { }

    public void IncrementPlayersBattles() { }
}

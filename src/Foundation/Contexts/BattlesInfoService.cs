namespace Zeph.Contexts;

/// <summary>The battles since the game was started.</summary>
public sealed class BattlesInfoService
{
    public int BattlesPerSession { get; private set; }
    public bool LastBattleHasWon { get; private set; }

    public void BattleEnd(bool hasWon)
    {
        LastBattleHasWon = hasWon;
        BattlesPerSession++;
    }
}

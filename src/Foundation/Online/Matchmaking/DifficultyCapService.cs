namespace Zeph.Online.Matchmaking;

/// <summary>The player's skill level within its limits.</summary>
[NotBuilt]
public sealed class DifficultyCapService
{
    public float GetActualSkillLevel() => 0;
}

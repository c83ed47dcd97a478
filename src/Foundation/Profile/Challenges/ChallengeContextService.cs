namespace Zeph.Profile.Challenges;

/// <summary>Knows whether the running battle counts for challenges.</summary>
[NotBuilt]
public sealed class ChallengeContextService
{
    public void StartSaveProgressBattleChallenge() { }

    public void StopSaveProgressBattleChallenge() { }
}

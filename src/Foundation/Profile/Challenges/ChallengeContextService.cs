namespace Zeph.Profile.Challenges;

/// <summary>Knows whether the running battle counts for challenges: a lesson and a test drive do not.</summary>
public sealed class ChallengeContextService
{
    public bool EnableBattleChallenges { get; set; }

    public void StartSaveProgressBattleChallenge() => EnableBattleChallenges = true;

    public void StopSaveProgressBattleChallenge() => EnableBattleChallenges = false;
}

namespace Zeph.Profile.Challenges;

/// <summary>Tracks the progress of challenges.</summary>
[NotBuilt]
public sealed class ChallengeService;

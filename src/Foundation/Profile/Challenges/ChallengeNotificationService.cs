namespace Zeph.Profile.Challenges;

/// <summary>Announces progress in challenges.</summary>
[NotBuilt]
public sealed class ChallengeNotificationService;

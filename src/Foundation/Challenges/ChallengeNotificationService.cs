namespace Zeph.Challenges;

/// <summary>Announces progress in challenges.</summary>
[NotBuilt]
public sealed class ChallengeNotificationService;

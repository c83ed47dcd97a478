namespace Zeph.Bots;

/// <summary>Limits of bot focus, kills and abilities.</summary>
[NotBuilt]
public sealed class AIOverMindService;

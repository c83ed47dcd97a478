namespace Zeph.Online.Backend;

/// <summary>Notices a new version of the game.</summary>
[NotBuilt]
public sealed class GameVersionService;

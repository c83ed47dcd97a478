namespace Zeph.Bots;

/// <summary>The ships that bots may sail.</summary>
[NotBuilt, ContentKind]
public sealed class BotShipsConfig : DataAsset;

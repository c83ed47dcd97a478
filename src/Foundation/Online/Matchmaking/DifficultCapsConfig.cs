namespace Zeph.Online.Matchmaking;

/// <summary>The limits of difficulty for new players.</summary>
[NotBuilt, ContentKind]
public sealed class DifficultCapsConfig : DataAsset;

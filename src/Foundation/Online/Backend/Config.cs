namespace TamberLib.Online.Backend;

/// <summary>The settings of the backend client.</summary>
[NotBuilt, ContentKind]
public sealed class Config : DataAsset;

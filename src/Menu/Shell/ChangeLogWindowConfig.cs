namespace Zeph.Shell;

/// <summary>What the window of changes says.</summary>
[NotBuilt, ContentKind]
public sealed class ChangeLogWindowConfig : DataAsset;

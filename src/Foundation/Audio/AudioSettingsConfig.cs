namespace Zeph.Audio;

/// <summary>The tracks and their volumes.</summary>
[NotBuilt, ContentKind]
public sealed class AudioSettingsConfig : DataAsset;

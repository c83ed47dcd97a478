namespace Zeph.Audio;

/// <summary>How often a sound may repeat.</summary>
[NotBuilt, ContentKind]
public sealed class AudioGateSettingsConfig : DataAsset;

namespace Zeph.Audio;

/// <summary>Plays sounds and music by name.</summary>
[NotBuilt]
public sealed class AudioService;

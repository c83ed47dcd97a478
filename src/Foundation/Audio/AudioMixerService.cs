namespace Zeph.Audio;

/// <summary>Sets the volumes and the mix under water.</summary>
[NotBuilt]
public sealed class AudioMixerService;

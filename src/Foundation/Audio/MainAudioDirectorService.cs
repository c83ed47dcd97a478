namespace Zeph.Audio;

/// <summary>Plays the sounds that every context has.</summary>
[NotBuilt]
public sealed class MainAudioDirectorService;

namespace Zeph.Shell;

/// <summary>Menu sounds by UI state and signal.</summary>
[NotBuilt]
public sealed class MenuAudioDirectorService;

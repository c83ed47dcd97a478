namespace Zeph.Presentation;

/// <summary>Battle sound director.</summary>
[NotBuilt]
public sealed class BattleAudioDirectorService;

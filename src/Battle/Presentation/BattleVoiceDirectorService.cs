namespace Zeph.Presentation;

/// <summary>Battle voice lines.</summary>
[NotBuilt]
public sealed class BattleVoiceDirectorService;

namespace Zeph.Hud;

/// <summary>Observer and result prompts.</summary>
[NotBuilt]
public sealed class SimpleBattlePromptsService;

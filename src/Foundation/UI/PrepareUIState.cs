namespace Zeph.UI;

/// <summary>The battle screen before the match has begun.</summary>
[NotBuilt]
public sealed class PrepareUIState : UIState;

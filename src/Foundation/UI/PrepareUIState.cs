namespace Zeph.UI;

/// <summary>Nothing is shown while the battle loads.</summary>
public sealed class PrepareUIState() : UIState();

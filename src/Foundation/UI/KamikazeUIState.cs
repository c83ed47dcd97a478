namespace Zeph.UI;

/// <summary>The battle screen while the player flies a drone into its target.</summary>
[NotBuilt]
public sealed class KamikazeUIState : UIState;

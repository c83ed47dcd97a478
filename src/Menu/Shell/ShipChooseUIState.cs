using Zeph.UI;

namespace Zeph.Shell;

/// <summary>The screen of the player's ships.</summary>
[NotBuilt]
public sealed class ShipChooseUIState : UIState;

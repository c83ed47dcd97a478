using Zeph.UI;

namespace Zeph.FirstShip;

/// <summary>The list of the first ships.</summary>
[NotBuilt]
public sealed class StartShipsListUIState : UIState;

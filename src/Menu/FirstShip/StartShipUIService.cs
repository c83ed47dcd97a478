using Zeph.UI;

namespace Zeph.FirstShip;

/// <summary>UI states and panels of the first-ship scene.</summary>
[NotBuilt]
public sealed class StartShipUIService : UIPanelService
{
    public override IReadOnlyList<UIState> States => [];
}

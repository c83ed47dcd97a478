using Zeph.UI;

namespace Zeph.Hud.Zooming;

/// <summary>Belongs to no state: it is shown while the view is zoomed past the player's unit.</summary>
public sealed class ZoomPawnOrientationPanel : UIPanel
{
    protected override void OnConnected() => Listen<ZoomPawnOrientationEnableSignal>(signal => SetActive(signal.ZoomEnabled));
}

using Quill.Signals;
using VantorDI;
using Zeph.Signals;
using Zeph.UI;

namespace Zeph.Hud.Zooming;

/// <summary>Belongs to no state: it is there while the view is zoomed past the own unit.</summary>
public sealed class ZoomPawnOrientationPanel : UIPanel
{
    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override void OnFirstFrame()
    {
        ContainerHolder.Container.Inject(this);
        _SignalBus.Subscribe<ZoomPawnOrientationEnableSignal>(signal => SetActive(signal.ZoomEnabled), this);
    }

    protected override void OnDestroyed() => _SignalBus?.UnSubscribeFromAll(this);
}

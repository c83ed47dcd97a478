using Quill.Signals;
using Vantor.Devices;
using Vantor.Interface;
using VantorDI;
using Zeph.Signals;

namespace Zeph.UI.Helpers;

/// <summary>Gives the click to a button that keys pass by; all others have it anyway.</summary>
public sealed class DefaultClickSoundButton : Component
{
    protected override void OnCreated() => Object.Get<Button>()?.Clicked += OnClick;

    protected override void OnDestroyed() => Object.Get<Button>()?.Clicked -= OnClick;

    static void OnClick() => ContainerHolder.Container.Resolve<SignalBus>()?.FireSignal(new DefaulClickSignal());
}

/// <summary>Lets the button on its object open a web page.</summary>
public sealed class UrlButton : Component
{
    public required string Url { get; set; }

    protected override void OnCreated() => Object.Require<Button>().Clicked += () => Device.OpenAddress(Url);
}

/// <summary>A button that can always be pressed, with one look for "go on" and one for "not yet".</summary>
public sealed class ButtonStatusController : Component
{
    public required Button Button { get; init; }
    public required IElement EnabledStatus { get; init; }
    public required IElement DisabledStatus { get; init; }

    public void RefreshStatus(bool enabled)
    {
        EnabledStatus.Shown(enabled);
        DisabledStatus.Shown(!enabled);
    }
}

using Vantor.Devices;
using Vantor.Interface;

namespace Zeph.UI.Helpers;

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

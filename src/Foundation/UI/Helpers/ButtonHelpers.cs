using Vantor.Devices;
using Vantor.Interface;

namespace Zeph.UI.Helpers;

/// <summary>Lets the button on its object open a web page.</summary>
public sealed class UrlButton : Component
{
    public required string Url { get; set; }

    protected override void OnCreated() => Object.Require<Button>().Clicked += () => Device.OpenAddress(Url);
}

/// <summary>Shows different objects on a button, depending on whether there is something to do. Either may be the button itself.</summary>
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

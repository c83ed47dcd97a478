using Quill.Services;
using Zeph.Hud.Widgets;
using Zeph.Localization;

namespace Zeph.Hud.Menus;

/// <summary>The small line in the corner that names the game's version.</summary>
public sealed class ServiceInfoSettings : Widget, ISceneSetting
{
    public ServiceInfoSettings(IElement panel)
    {
        panel.Add(this);
        VersionText = panel.Label("", TextStyle.Tiny, HudKit.White(0.45f)).At(Anchor.BottomRight, 10, 4);
    }

    public Text VersionText { get; }
}

/// <summary>Writes the version on the battle's screen, so that a player's screenshot of a fault shows which build it is.</summary>
public sealed class ServiceInfoService : ILoadableService
{
    [Dependency] readonly ServiceInfoSettings _ServiceInfoSettings = null!;

    public void Load() => _ServiceInfoSettings.VersionText.Says("Game/Hud/Version", Vantor.Devices.Device.AppVersion);
}

using Zeph.Rendering.Weather;

namespace Quill.Rendering.Weather;

/// <summary>Follows the setting for the wind's waves.</summary>
public sealed class WindController : SettingFollower
{
    public required WindSettings WindSettings { get; init; }

    protected override void Follow() => Follow("WindSupported", on => WindSettings.Blows = on);
}

using Quill.Settings;
using Vantor.Drawing.Outdoors;
using Zeph.Online;

namespace Zeph.Rendering.Weather;

/// <summary>
/// Follows the settings for fog, and for fog in the colours of the sky behind it. In battles with other players there is always fog, so
/// that nobody sees further than the rest.
/// </summary>
public sealed class FogController : SettingFollower
{
    [Dependency] readonly OnlineSession? _Session;

    public required Seascape Seascape { get; init; }

    protected override void Follow()
    {
        Follow(PostprocessingSettings.FogSupported, on => Seascape.HasFog = on || _Session?.Server is not null);
        Follow(PostprocessingSettings.TextureFogSupported, on => Seascape.FogFollowsSky = on);
    }
}

/// <summary>Follows the setting for the sun's halo.</summary>
public sealed class HaloRenderer : SettingFollower
{
    public required Seascape Seascape { get; init; }

    protected override void Follow() => Follow(PostprocessingSettings.HaloSupported, on => Seascape.HasHalo = on);
}

/// <summary>Follows the setting for the sun's flares in the lens.</summary>
public sealed class LensFlareController : SettingFollower
{
    public required Seascape Seascape { get; init; }

    protected override void Follow() => Follow(PostprocessingSettings.LensFlareSupported, on => Seascape.HasLensFlares = on);
}

/// <summary>Follows the setting for shadows.</summary>
public sealed class ShadowsBufferGenerator : SettingFollower
{
    public required Seascape Seascape { get; init; }

    protected override void Follow() => Follow(PostprocessingSettings.ShadowsBufferSupported, on => Seascape.Sun.CastsShadows = on);
}

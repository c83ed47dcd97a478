using MessagePack;
using Quill.Settings;
using Vantor.Drawing;
using Names = Zeph.Settings.SettingNames;
using Post = Quill.Settings.PostprocessingSettings;

namespace Zeph.Settings;

/// <summary>The names that features use with <see cref="ISettingsService"/>.</summary>
public static class SettingNames
{
    public const string GraphicsLevel = "GraphicsLevel";
    public const string FPSLevel = "FPSLevel";
    public const string RenderScaleLevel = "RenderScaleLevel";
    public const string MusicEnabled = "MusicEnabled";
    public const string SoundEnabled = "SoundEnabled";
    public const string VoiceEnabled = "VoiceEnabled";
    public const string CameraShakeEnabled = "CameraShakeEnabled";
    public const string HapticEnabled = "HapticEnabled";

    /// <summary>Distances in miles.</summary>
    public const string UnitMeasurementMilli = "UnitMeasurementMilli";

    /// <summary>The player has chosen the unit of distances, so it no longer follows the language.</summary>
    public const string DistanceUnitChosen = "DistanceUnitChosen";
    public const string ChatEnabled = "IsChatEnabled";

    /// <summary>A factor for how far the mouse turns the view.</summary>
    public const string MouseSpeed = "MouseSpeed";
    public const string BattleOptions = "BattleOptions";
}

/// <summary>
/// All settings as they are stored. Give a new setting the next key, and initialize the field with its default: new players get this value,
/// and so do all others, since their files lack the setting. The defaults of the first twenty settings are in
/// <see cref="SettingsServiceExample"/>; if a file lacks them, they are zero or off.
/// </summary>
[MessagePackObject]
public sealed class SettingsStateExample
{
    [Key(0), Setting(Names.GraphicsLevel, typeof(AppliedSetting<int>))] public int GraphicsLevel;
    [Key(1), Setting(Names.FPSLevel, typeof(AppliedSetting<int>))] public int FPSLevel;
    [Key(2), Setting(Post.PostprocessingSupported, typeof(ImmediateSetting<bool>))] public bool PostprocessingSupported;
    [Key(3), Setting(Post.LensFlareSupported, typeof(ImmediateSetting<bool>))] public bool LensFlareSupported;
    [Key(4), Setting(Post.HaloSupported, typeof(ImmediateSetting<bool>))] public bool HaloSupported;
    [Key(5), Setting(Post.BloomSupported, typeof(ImmediateSetting<bool>))] public bool BloomSupported;
    [Key(6), Setting(Post.ShadowsBufferSupported, typeof(ImmediateSetting<bool>))] public bool ShadowsBufferSupported;
    [Key(7), Setting(Post.TextureFogSupported, typeof(ImmediateSetting<bool>))] public bool TextureFogSupported;
    [Key(8), Setting(Post.BlurSupported, typeof(ImmediateSetting<bool>))] public bool BlurSupported;
    [Key(9), Setting(Post.FogSupported, typeof(ImmediateSetting<bool>))] public bool FogSupported;
    [Key(10), Setting(InstancingSettings.InstancingSupported, typeof(ImmediateSetting<bool>))] public bool InstancingSupported;
    [Key(11), Setting("WindSupported", typeof(ImmediateSetting<bool>))] public bool WindSettings;
    [Key(12), Setting(Names.MusicEnabled, typeof(ImmediateSetting<bool>))] public bool MusicEnabled;
    [Key(13), Setting(Names.SoundEnabled, typeof(ImmediateSetting<bool>))] public bool SoundEnabled;
    [Key(14), Setting(Names.CameraShakeEnabled, typeof(ImmediateSetting<bool>))] public bool CameraShakeEnabled;
    [Key(15), Setting(Names.HapticEnabled, typeof(ImmediateSetting<bool>))] public bool HapticEnabled;
    [Key(16), Setting(Names.UnitMeasurementMilli, typeof(ImmediateSetting<bool>))] public bool UnitMeasurementMilli;
    [Key(17), Setting(Names.RenderScaleLevel, typeof(AppliedSetting<int>))] public int RenderScaleLevel;
    [Key(18), Setting(Names.VoiceEnabled, typeof(ImmediateSetting<bool>))] public bool VoiceEnabled;
    [Key(19), Setting(Names.ChatEnabled, typeof(ImmediateSetting<bool>))] public bool ChatEnabled;
    [Key(20), Setting(Names.MouseSpeed, typeof(ImmediateSetting<float>))] public float MouseSpeed = 1;
    [Key(21), Setting(Names.BattleOptions, typeof(ImmediateSetting<DebugParametersSaveData>))] public DebugParametersSaveData BattleOptions;
    [Key(22), Setting(Names.DistanceUnitChosen, typeof(ImmediateSetting<bool>))] public bool DistanceUnitChosen;

    /// <summary>The graphics level on each kind of graphics, since players take their folder to other computers.</summary>
    [Key(23)] public Dictionary<GpuKind, int>? GraphicsLevels;

    /// <summary>Null if the game has not run on such graphics. Earlier versions stored a single level.</summary>
    public int? GraphicsLevelOn(GpuKind kind)
    {
        if (GraphicsLevels is null)
            return GraphicsLevel;
        return GraphicsLevels.TryGetValue(kind, out int level) ? level : null;
    }
}

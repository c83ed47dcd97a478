using Quill.Configs;
using Quill.Services;
using Zeph.Items.Stats;

namespace Zeph.Audio;

/// <summary>Knows how urgent each of the announcer's lines is, and how soon it may be said again.</summary>
public sealed class VoiceConfigService : ILoadableService
{
    [Dependency] readonly IConfigStorageStrategy _ConfigStorageStrategy = null!;
    [Dependency] readonly AudioSettingsConfig _AudioSettingsConfig = null!;

    Dictionary<string, VoiceConfig> _VoiceConfigs = [];

    public void Load() => _VoiceConfigs =
        _ConfigStorageStrategy.LoadAll(ItemConfigStorage.FolderPath("Voices")).Cast<VoiceConfig>().ToDictionary(line => line.VoiceId);

    /// <summary>A line without a record is said only when nothing else is.</summary>
    public VoiceConfig GetVoiceConfig(string voiceId) => _VoiceConfigs.GetValueOrDefault(voiceId) ?? new VoiceConfig { VoiceId = voiceId };

    /// <summary>Seconds between two lines.</summary>
    public float GetTimeout() => _AudioSettingsConfig.BetweenVoiceTimePause;
}

namespace Zeph.Audio;

/// <summary>What the table of sounds does not say.</summary>
[ContentKind]
public sealed class AudioSettingsConfig : DataAsset
{
    /// <summary>Seconds of silence between two lines of the announcer.</summary>
    public float BetweenVoiceTimePause { get; init; }
}

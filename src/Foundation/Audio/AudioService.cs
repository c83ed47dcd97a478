using Quill.Services;
using Quill.Settings;
using Quill.Signals;
using Vantor.Sound;
using Zeph.Settings;
using Zeph.Signals;

namespace Zeph.Audio;

/// <summary>Plays sounds by name, as far as the player's settings allow. The sound table says how often one may repeat.</summary>
public sealed class AudioService : ILoadableService
{
    /// <summary>Seconds in which music fades in and out.</summary>
    public const float FadeSeconds = 1;

    const float RiseSeconds = 0.5f;

    [Dependency] readonly ISettingsService? _SettingsService;
    [Dependency] readonly SignalBus? _SignalBus;

    /// <summary>Multiplies the reach of the effects that start from now on.</summary>
    public float SFXMaxDistanceMultiplier { get; set; } = 1;

    public float SFXVolumeMultiplier
    {
        get => Player.VolumeOf(SoundGroup.Effects);
        set => Player.SetVolume(SoundGroup.Effects, value);
    }

    public float MusicVolumeMultiplier
    {
        get => Player.VolumeOf(SoundGroup.Music);
        set => Player.SetVolume(SoundGroup.Music, value);
    }

    static SoundPlayer Player => App.Current.Sound;

    public void Load()
    {
        _SignalBus?.Subscribe<PlayAudioSignal>(signal => PlayMusic(signal.AudioClip), this);
        MuteUnless(SettingNames.MusicEnabled, SoundGroup.Music);
        MuteUnless(SettingNames.SoundEnabled, SoundGroup.Effects);

        // A player who switches off the sounds does not want to hear voices either. The switch for voices only keeps new lines from
        // starting.
        MuteUnless(SettingNames.SoundEnabled, SoundGroup.Voice);
    }

    /// <summary>Fades what is playing in a group out or in again. Sounds that start later are heard.</summary>
    public void MuteVolumeAudioGroup(SoundGroup group, bool mute)
    {
        foreach (var sound in Player.Playing.Where(sound => sound.Info.Group == group))
            sound.IsMuted = mute;
    }

    public PlayingSound? PlayMusic(string trackName) => ForcePlayMusic(trackName, forceSingle: true, rise: true);

    /// <summary>
    /// Starts the music even while its group is switched off. It then runs unheard, and switching the group on fades it in where it is by
    /// then.
    /// </summary>
    public PlayingSound? ForcePlayMusic(string trackName, bool forceSingle, bool rise) =>
        GetTrack(trackName) is null ? null : Start(trackName, forceSingle, rise ? FadeSeconds : 0, position: null);

    /// <summary>Null for an unknown name, which is also logged.</summary>
    public SoundInfo? GetTrack(string trackName)
    {
        if (Player.Table.Variants(trackName) is [var track, ..])
            return track;
        if (trackName != "")
            Log.Once(LogLevel.Error, "there is no " + trackName + " track");
        return null;
    }

    /// <summary>False for a group that is switched off, and for an unknown name.</summary>
    public bool CanPlayTrack(string trackName) =>
        GetTrack(trackName) is { } track && (_SettingsService?.GetValue<bool>(SettingOf(track.Group)).Value ?? true);

    /// <summary>Sounds without a place share one gate for each name.</summary>
    /// <param name="forceSingle">Ends all playing instances of this sound first.</param>
    /// <param name="rise">Fades it in.</param>
    public PlayingSound? PlaySound2D(string trackName, bool forceSingle = false, bool rise = false) =>
        Play(trackName, forceSingle, rise, position: null, gateId: "");

    /// <inheritdoc cref="PlaySound2D"/>
    public PlayingSound? PlaySound3D(string trackName, bool forceSingle, bool rise, Vector3 position) =>
        Play(trackName, forceSingle, rise, position);

    /// <summary>The sound moves with a transform.</summary>
    /// <inheritdoc cref="PlaySound2D"/>
    public PlayingSound? PlaySound3D(string trackName, bool forceSingle, bool rise, Transform following)
    {
        var sound = Play(trackName, forceSingle, rise, following.Position);
        sound?.Following = following;
        return sound;
    }

    /// <summary>For sounds that come in bursts: repeats are thinned out for each gate id, so one source never silences another.</summary>
    public PlayingSound? PlaySound3D(string gateId, string trackName, bool forceSingle, bool rise, Vector3 position) =>
        Play(trackName, forceSingle, rise, position, gateId);

    void MuteUnless(string setting, SoundGroup group)
    {
        if (_SettingsService?.GetValue<bool>(setting) is not { } enabled)
            return;
        Player.SetMuted(group, !enabled.Value, atOnce: true);
        enabled.Changed += on => Player.SetMuted(group, !on);
    }

    /// <summary>A loop also starts while its group is switched off, and is heard as soon as that is switched on.</summary>
    PlayingSound? Play(string trackName, bool forceSingle, bool rise, Vector3? position, string? gateId = null) =>
        CanPlayTrack(trackName) || GetTrack(trackName) is { Loops: true }
            ? Start(trackName, forceSingle, rise ? RiseSeconds : 0, position, gateId)
            : null;

    PlayingSound? Start(string trackName, bool forceSingle, float riseSeconds, Vector3? position, string? gateId = null)
    {
        if (Player.Play(trackName, position, gateId) is not { } sound)
            return null;

        if (forceSingle)
            StopOthers(trackName, sound);
        if (sound.Info.Group == SoundGroup.Effects)
            sound.Far *= SFXMaxDistanceMultiplier;
        return riseSeconds > 0 ? sound.FadeIn(riseSeconds) : sound;
    }

    static void StopOthers(string trackName, PlayingSound newest)
    {
        var variants = Player.Table.Variants(trackName);
        foreach (var other in Player.Playing.Where(other => other != newest && variants.Contains(other.Info)).ToList())
            other.Stop();
    }

    static string SettingOf(SoundGroup group) => group switch
    {
        SoundGroup.Music => SettingNames.MusicEnabled,
        SoundGroup.Voice => SettingNames.VoiceEnabled,
        _ => SettingNames.SoundEnabled,
    };
}

using Quill.Settings;
using Vantor.Sound;
using VantorDI;

namespace Zeph.Audio;

/// <summary>Plays sounds by name, as far as the player's settings allow. How often one may repeat stands in the sound table.</summary>
public sealed class AudioService
{
    const float RiseSeconds = 0.5f;

    [Dependency] readonly ISettingsService? _Settings;

    static SoundPlayer Player => App.Current.Sound;

    /// <summary>False for a group that is switched off, and for an unknown name, which is also logged.</summary>
    public bool CanPlayTrack(string trackName)
    {
        if (Player.Table.Variants(trackName) is [var track, ..])
            return _Settings?.GetValue<bool>(SettingOf(track.Group)).Value ?? true;

        if (trackName != "")
            Log.Once(LogLevel.Error, "there is no " + trackName + " track");
        return false;
    }

    /// <param name="forceSingle">Ends this sound wherever it is still playing.</param>
    /// <param name="rise">Fades it in.</param>
    public PlayingSound? PlaySound2D(string trackName, bool forceSingle = false, bool rise = false) =>
        Play(trackName, forceSingle, rise, position: null);

    /// <inheritdoc cref="PlaySound2D"/>
    public PlayingSound? PlaySound3D(string trackName, bool forceSingle, bool rise, Vector3 position) =>
        Play(trackName, forceSingle, rise, position);

    /// <summary>For sounds that come in bursts: repeats are thinned out for each gate id, so one source never silences another.</summary>
    public PlayingSound? PlaySound3D(string gateId, string trackName, bool forceSingle, bool rise, Vector3 position) =>
        Play(trackName, forceSingle, rise, position, gateId);

    PlayingSound? Play(string trackName, bool forceSingle, bool rise, Vector3? position, string gateId = "")
    {
        if (!CanPlayTrack(trackName) || Player.Play(trackName, position, gateId) is not { } sound)
            return null;

        if (forceSingle)
            StopOthers(trackName, sound);
        return rise ? sound.FadeIn(RiseSeconds) : sound;
    }

    static void StopOthers(string trackName, PlayingSound newest)
    {
        var variants = Player.Table.Variants(trackName);
        foreach (var other in Player.Playing.Where(other => other != newest && variants.Contains(other.Info)).ToList())
            other.Stop();
    }

    static string SettingOf(SoundGroup group) => group switch
    {
        SoundGroup.Music => "MusicEnabled",
        SoundGroup.Voice => "VoiceEnabled",
        _ => "SoundEnabled",
    };
}

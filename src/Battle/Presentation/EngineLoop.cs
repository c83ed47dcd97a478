using Vantor.Sound;
using Zeph.Audio;

namespace Zeph.Presentation;

/// <summary>A looping sound that follows a unit, and grows higher and louder with its load.</summary>
/// <param name="idleVolume">The share of its full volume that it has without a load.</param>
sealed class EngineLoop(string track, float idleVolume = 0.6f)
{
    /// <summary>The player may switch sound off and on meanwhile, and a loop may be refused or have to make room.</summary>
    const double SecondsBetweenChecks = 0.5;

    /// <summary>An engine that is cut off leaves a hole in the sound of all others.</summary>
    const float FadeSeconds = 0.5f;

    PlayingSound? _Sound;
    double _NextCheck;

    /// <summary>Must be called in each frame in which the engine should be heard.</summary>
    /// <param name="load">From 0 to 1.</param>
    public void Keep(AudioService audio, Transform place, float load)
    {
        if (Clock.Current.GameTime >= _NextCheck)
            Check(audio, place);
        if (_Sound is not { } sound)
            return;
        sound.Pitch = Maths.Lerp(sound.Info.PitchLow, sound.Info.PitchHigh, load);
        sound.Volume = sound.Info.Volume * Maths.Lerp(idleVolume, 1, load);
    }

    public void Stop()
    {
        _Sound?.Stop(FadeSeconds);
        (_Sound, _NextCheck) = (null, 0);
    }

    void Check(AudioService audio, Transform place)
    {
        if (!audio.CanPlayTrack(track))
            Stop();
        else if (_Sound is not { IsPlaying: true })
            _Sound = audio.PlaySound3D(track, forceSingle: false, rise: true, place);
        _NextCheck = Clock.Current.GameTime + SecondsBetweenChecks;
    }
}

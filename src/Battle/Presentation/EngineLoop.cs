using Vantor.Sound;
using Zeph.Audio;

namespace Zeph.Presentation;

/// <summary>A looping sound that follows a unit, and grows higher and louder with its load.</summary>
/// <param name="idleVolume">The share of its full volume that it has without a load.</param>
sealed class EngineLoop(string track, float idleVolume = 0.6f)
{
    /// <summary>An engine that is cut off leaves a hole in the sound of all others.</summary>
    const float FadeSeconds = 0.5f;

    PlayingSound? _Sound;

    /// <summary>Must be called in each frame in which the engine should be heard.</summary>
    /// <param name="load">From 0 to 1.</param>
    public void KeepPlaying(AudioService audio, Transform place, float load)
    {
        // A change of scene ends all sounds.
        if (_Sound is not { IsPlaying: true })
            _Sound = audio.PlaySound3D(track, forceSingle: false, rise: true, place);
        if (_Sound is not { } sound)
            return;
        sound.Pitch = Maths.Lerp(sound.Info.PitchLow, sound.Info.PitchHigh, load);
        sound.Volume = sound.Info.Volume * Maths.Lerp(idleVolume, 1, load);
    }

    public void Stop()
    {
        _Sound?.Stop(FadeSeconds);
        _Sound = null;
    }
}

using System.Collections;
using VantorDI;

namespace Zeph.Audio;

/// <param name="Delay">Real seconds after the sound before it.</param>
public readonly record struct TrackAndDelay(string TrackName, float Delay);

/// <summary>Plays sounds one after the other where its object is.</summary>
public sealed class AudioTrigger : Component
{
    public bool PlayOnAwake { get; init; }
    public IReadOnlyList<TrackAndDelay> AudioSequence { get; init; } = [];

    public void PlaySequence() => Start(Play(ContainerHolder.Container.Require<AudioService>()));

    protected override void OnEnabled()
    {
        if (PlayOnAwake)
            PlaySequence();
    }

    IEnumerator Play(AudioService audio)
    {
        foreach (var (track, delay) in AudioSequence)
        {
            yield return Wait.RealSeconds(delay);
            audio.PlaySound3D(track, forceSingle: false, rise: false, Transform.Position);
        }
    }
}

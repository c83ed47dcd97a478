using Quill.Services;
using Quill.Toolbox;
using Vantor.Sound;
using VantorDI;

namespace Zeph.Audio;

/// <summary>A playlist: its pieces follow each other in chance order, never the same one twice running, until it is stopped.</summary>
public sealed class AudioManager(AudioService audio, VantorEventProvider host)
{
    readonly List<string> _Tracks = [];
    string? _LastTrack;
    Routine? _Playing;

    public PlayingSound? CurrentEffect { get; private set; }
    public bool Empty => _Tracks.Count == 0;

    public void Register(string track)
    {
        if (track.Length > 0)
            _Tracks.Add(track);
    }

    public void Unregister(string track) => _Tracks.Remove(track);

    public void PlayNextTrack() => host.StartFiberSafe(Play(), ref _Playing);

    public void StopCurrentTrack()
    {
        host.StopFiberSafe(ref _Playing);
        CurrentEffect?.Stop(AudioService.FadeSeconds);
        CurrentEffect = null;
    }

    System.Collections.IEnumerator Play()
    {
        yield return Wait.NextFrame;
        while ((CurrentEffect = Empty ? null : audio.PlayMusic(NextTrack())) is { } piece)
            yield return Wait.Until(() => !piece.IsPlaying);
    }

    string NextTrack()
    {
        int index = SeededRandom.Looks.Range(0, _Tracks.Count);
        return _LastTrack = _Tracks[_Tracks[index] == _LastTrack ? (index + 1) % _Tracks.Count : index];
    }
}

/// <summary>Plays the ambience that scenes bring along as <see cref="SceneAudioData"/>.</summary>
public sealed class SceneAudioManager : ILoadableService, IUnloadableService
{
    [Dependency] readonly AudioService _AudioService = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    AudioManager _AmbientManager = null!;

    public void Load() => _AmbientManager = new AudioManager(_AudioService, _VantorEventProvider);

    public void Unload() => _AmbientManager.StopCurrentTrack();

    public void Register(SceneAudioData data)
    {
        foreach (string track in data.AmbientTracks)
            _AmbientManager.Register(track);
        PlayAmbient();
    }

    public void Unregister(SceneAudioData data)
    {
        foreach (string track in data.AmbientTracks)
            _AmbientManager.Unregister(track);
    }

    public void PlayAmbient()
    {
        _AmbientManager.StopCurrentTrack();
        _AmbientManager.PlayNextTrack();
    }
}

/// <summary>The ambience of one scene. It is silent in a context without a <see cref="SceneAudioManager"/>.</summary>
public sealed class SceneAudioData : Component
{
    [Dependency] readonly SceneAudioManager? _SceneAudioManager;

    public IReadOnlyList<string> AmbientTracks { get; init; } = [];

    protected override void OnFirstFrame()
    {
        ContainerHolder.Container.Inject(this);
        _SceneAudioManager?.Register(this);
    }

    protected override void OnDestroyed() => _SceneAudioManager?.Unregister(this);
}

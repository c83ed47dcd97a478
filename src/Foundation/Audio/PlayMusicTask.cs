using Quill.Tasks;
using Vantor.Sound;
using VantorDI;

namespace Zeph.Audio;

/// <summary>Fades a piece of music in. It fades out when the scene goes that is active now.</summary>
public sealed class PlayMusicTask(string track) : AutoCompletedTask
{
    [Dependency] readonly AudioService _AudioService = null!;

    protected override void AutoCompletedRun()
    {
        if (_AudioService.PlayMusic(track) is { } music)
            new SceneObject(track).Add(new SceneMusic(music));
    }

    sealed class SceneMusic(PlayingSound music) : Component
    {
        protected override void OnDestroyed() => music.Stop(AudioService.FadeSeconds);
    }
}

using Quill.Tasks;

namespace Zeph.Audio;

/// <summary>Fades a piece of music in. Like all sounds it fades out with the scene.</summary>
public sealed class PlayMusicTask(string track) : AutoCompletedTask
{
    [Dependency] readonly AudioService _AudioService = null!;

    protected override void AutoCompletedRun() => _AudioService.PlayMusic(track);
}

using Zeph.Startup;

namespace Zeph.Audio;

/// <summary>Fades a piece of music in.</summary>
[NotBuilt]
public sealed class PlayMusicTask : NotBuiltTask
{
    public PlayMusicTask(string track) { }
}

using LiteNetLib;

namespace Quill.Net;

/// <summary>
/// The UDP library would print a line for every bad datagram, which anybody can send. This logs each kind of line once, and leaves a port
/// that is taken to whoever wanted it.
/// </summary>
public sealed class QuietNetLogger : INetLogger
{
    const string AboutPort = "[B]";

    public static void Install() => NetDebug.Logger ??= new QuietNetLogger();

    // Its lines come with their figures filled in, so only the level tells one kind from another.
    readonly bool[] _IsSaid = new bool[Enum.GetValues<NetLogLevel>().Length];

    public void WriteNet(NetLogLevel level, string text, params object[] arguments)
    {
        if (!text.StartsWith(AboutPort, StringComparison.Ordinal) && !Interlocked.Exchange(ref _IsSaid[(int)level], true))
            Log.Info($"UDP, first {level}: {text}");
    }
}

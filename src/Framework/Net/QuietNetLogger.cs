using LiteNetLib;

namespace Quill.Net;

/// <summary>
/// The UDP library would print a line for every bad datagram, which anybody can send. This logs each kind of line once, and leaves the
/// error about an occupied port to the code that opens it.
/// </summary>
public sealed class QuietNetLogger : INetLogger
{
    const string AboutPort = "[B]";

    public static void Install() => NetDebug.Logger ??= new QuietNetLogger();

    /// <summary>
    /// For each level, whether a message has been logged. Messages arrive with their numbers filled in, so only the level tells one kind
    /// from another.
    /// </summary>
    readonly bool[] _IsSaid = new bool[Enum.GetValues<NetLogLevel>().Length];

    public void WriteNet(NetLogLevel level, string text, params object[] arguments)
    {
        if (!text.StartsWith(AboutPort, StringComparison.Ordinal) && !Interlocked.Exchange(ref _IsSaid[(int)level], true))
            Log.Info($"UDP, first {level}: {text}");
    }
}

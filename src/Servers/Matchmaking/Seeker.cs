using System.Threading.Channels;
using TamberLib.Progress.Players;
using TamberLib.Remote.Matchmaking;

namespace Quill.Matchmaking;

/// <summary>A player who is waiting for a match, with the messages still to be sent to them.</summary>
sealed class Seeker(MatchmakerRequestImplementation request)
{
    /// <summary>More than a whole search sends. A client that does not read loses the oldest progress reports.</summary>
    const int MaxLetters = 32;

    readonly Channel<byte[]> _Mail =
        Channel.CreateBounded<byte[]>(new BoundedChannelOptions(MaxLetters) { FullMode = BoundedChannelFullMode.DropOldest });

    public MatchmakerRequestImplementation Request => request;
    public string UserId => request.MatchmakerPlayerData.UserId;

    /// <summary>For the log.</summary>
    public string Name => NicknameModule.Sanitize(request.MatchmakerPlayerData.Nickname);

    /// <summary>Complete frames. The channel ends with the search.</summary>
    public ChannelReader<byte[]> Mail => _Mail.Reader;

    public void Tell(MatchmakerMessage message) => _Mail.Writer.TryWrite(MatchmakerMessageStream.Frame(message));

    public void Kick(KickReason reason)
    {
        Tell(new ServerClientKick { Reason = reason });
        Dismiss();
    }

    public void Dismiss() => _Mail.Writer.TryComplete();
}

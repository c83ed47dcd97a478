using System.Threading.Channels;
using TamberLib.Remote.Matchmaking;

namespace Quill.Matchmaking;

/// <summary>A player who waits for a match, with what is still to be sent to them.</summary>
sealed class Seeker(MatchmakerRequestImplementation request)
{
    /// <summary>More than a whole search sends. Whoever does not read loses the oldest reports of progress.</summary>
    const int MaxLetters = 32;

    readonly Channel<byte[]> _Mail =
        Channel.CreateBounded<byte[]>(new BoundedChannelOptions(MaxLetters) { FullMode = BoundedChannelFullMode.DropOldest });

    public MatchmakerRequestImplementation Request => request;
    public string UserId => request.MatchmakerPlayerData.UserId;

    /// <summary>Whole frames. It ends with the search.</summary>
    public ChannelReader<byte[]> Mail => _Mail.Reader;

    public void Tell(MatchmakerMessage message) => _Mail.Writer.TryWrite(MatchmakerMessageStream.Frame(message));

    public void Kick(KickReason reason)
    {
        Tell(new ServerClientKick { Reason = reason });
        Dismiss();
    }

    public void Dismiss() => _Mail.Writer.TryComplete();
}

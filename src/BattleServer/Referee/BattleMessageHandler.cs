using Quill.Referee.Players;
using Quill.Room.Configuration;

namespace Quill.Referee;

/// <summary>A handler that must say who may send its message. What anybody else sends is ignored.</summary>
abstract class BattleMessageHandler<T> : MessageHandler<T> where T : class
{
    const byte RelayChannel = 1;

    static readonly string _Refused = $"a forbidden {typeof(T).Name}";

    [Dependency] readonly RoomLogger _Logger = null!;
    [Dependency] readonly IMessageBroadcaster _MessageBroadcaster = null!;
    [Dependency] readonly IPlayersConnectionService _PlayersConnectionService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly GameModeConfig _GameModeConfig = null!;
    [Dependency] readonly DebugRoomConfig? _DebugRoomConfig;
    [Dependency] readonly AIService? _AIService;

    MessageHeader _Sender;

    protected bool InTutorial => _GameModeConfig.GameModeIndex == GameMode.TutorialGameMode;
    protected bool InDebugRoom => _DebugRoomConfig is not null;

    public sealed override void MessageReceived(T message, MessageHeader header)
    {
        _Sender = header;

        // A room of an unknown mode has none of the battle's services, and every known mode has that of the bots.
        if (_AIService is not null && IsAllowed(message))
            Handle(message);
        else
            _Logger.LogIgnored(header, _Refused);
    }

    protected abstract bool IsAllowed(T message);

    protected abstract void Handle(T message);

    /// <summary>Whether the sender is that player, or runs that bot.</summary>
    protected bool SenderActsFor(byte shortPlayerId)
    {
        byte sender = _PlayerIdsService.GetShortPlayerId(_Sender.UserId);
        return sender == shortPlayerId || _AIService?.GetBotOwner(shortPlayerId) == sender;
    }

    protected bool SenderCommands(uint gameId) => SenderActsFor(gameId.GetShortPlayerId());

    /// <summary>Sends to every listening player but the sender.</summary>
    protected void Relay(object response, bool reliable)
    {
        var others = _PlayersConnectionService.ConnectedPlayersActorNrs;
        others.Remove(_Sender.ActorNr);
        _MessageBroadcaster.BroadcastMessage(response, others, reliable, RelayChannel);
    }
}

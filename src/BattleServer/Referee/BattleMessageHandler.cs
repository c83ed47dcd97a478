using Quill.Referee.Players;
using Quill.Room.Configuration;

namespace Quill.Referee;

/// <summary>A handler that must say who may send its message. Messages from anybody else are ignored.</summary>
abstract class BattleMessageHandler<T> : MessageHandler<T> where T : class
{
    const byte RelayChannel = 1;

    /// <summary>
    /// Several times what the guns of ten ships fire together. More than this would freeze the games of the other players.
    /// </summary>
    const float PassedOnASecond = 120, PassedOnAtOnce = 240;

    [Dependency] readonly RoomLogger _Logger = null!;
    [Dependency] readonly IMessageBroadcaster _MessageBroadcaster = null!;
    [Dependency] readonly IPlayersConnectionService _PlayersConnectionService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly GameModeConfig _GameModeConfig = null!;
    [Dependency] readonly DebugRoomConfig? _DebugRoomConfig;
    [Dependency] readonly AIService? _AIService;
    [Dependency] readonly OwnerHistory _OwnerHistory = null!;

    readonly RateLimits<int> _PassedOn = new(PassedOnASecond, PassedOnAtOnce, Clock.Current);
    MessageHeader _Sender;

    /// <summary>Null if the message is to be ignored silently.</summary>
    string? _Refusal;

    protected bool InTutorial => Need(_GameModeConfig.GameModeIndex == GameMode.TutorialGameMode, "this is not a tutorial");
    protected bool InDebugRoom => Need(_DebugRoomConfig is not null, "this room does not accept test tools");

    public sealed override void MessageReceived(T message, MessageHeader header)
    {
        _Sender = header;
        _Refusal = "the battle does not allow it";

        // A room with an unknown mode has no battle services, and every known mode has the one for bots.
        if (Need(_AIService is not null, "the game mode is unknown") && IsAllowed(message))
            Handle(message);
        else if (_Refusal is not null)
            _Logger.LogIgnored(header, typeof(T).Name, _Refusal);
    }

    protected abstract bool IsAllowed(T message);

    protected abstract void Handle(T message);

    /// <summary>Returns the condition. If it fails and the message is ignored, the log gives this reason.</summary>
    protected bool Need(bool condition, string reason)
    {
        if (!condition)
            _Refusal = reason;
        return condition;
    }

    /// <summary>Whether the sender is that player, or runs that bot.</summary>
    protected bool SenderActsFor(byte shortPlayerId)
    {
        byte sender = _PlayerIdsService.GetShortPlayerId(_Sender.UserId);
        if (sender == shortPlayerId || _AIService?.GetBotOwner(shortPlayerId) == sender)
            return true;

        // When a bot or a ship passes to another client, the last messages of the earlier one are still under way.
        _Refusal = _AIService?.HasRun(sender, shortPlayerId) == true ? null : "the sender does not command that player";
        return false;
    }

    protected bool SenderCommands(uint gameId) => SenderActsFor(gameId.GetShortPlayerId());

    /// <summary>
    /// Whether the sender commanded the entity at that time. A client fights on while its connection is down, but soon another one commands
    /// its pawns, and what both report must not count twice.
    /// </summary>
    protected bool SenderCommanded(uint gameId, int timestamp) => SenderActedFor(gameId.GetShortPlayerId(), timestamp);

    /// <summary>Whether nobody had to stand in for the sender at that time.</summary>
    protected bool SenderWasPresent(int timestamp) =>
        SenderActedFor(_PlayerIdsService.GetShortPlayerId(_Sender.UserId), timestamp);

    /// <summary>Whether the sender may send another message of this kind now.</summary>
    protected bool SenderIsWithinLimit() => Need(IsWithinLimit(_PassedOn, _Sender.ActorNr), "the sender sends too many");

    /// <summary>Test tools may speed up time.</summary>
    protected bool IsWithinLimit<TCaller>(RateLimits<TCaller> limits, TCaller caller) where TCaller : notnull =>
        _DebugRoomConfig is not null || limits.TryTake(caller);

    /// <summary>Sends to every listening player but the sender.</summary>
    protected void Relay(object response, bool reliable)
    {
        var others = _PlayersConnectionService.ConnectedPlayersActorNrs;
        others.Remove(_Sender.ActorNr);
        _MessageBroadcaster.BroadcastMessage(response, others, reliable, RelayChannel);
    }

    bool SenderActedFor(byte shortPlayerId, int timestamp)
    {
        byte sender = _PlayerIdsService.GetShortPlayerId(_Sender.UserId);
        if (_OwnerHistory.WasOwner(sender, shortPlayerId, timestamp))
            return true;

        // The report is only late, which is not worth a warning.
        if (SenderActsFor(shortPlayerId))
            _Refusal = null;
        return false;
    }
}

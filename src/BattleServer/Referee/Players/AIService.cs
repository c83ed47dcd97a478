using Quill.Referee.Flow;

namespace Quill.Referee.Players;

/// <summary>
/// Decides whose client runs each bot: the first human to join runs them all, and when a player leaves or cannot be heard, the human with
/// the best line takes over their bots.
/// </summary>
/// <remarks>
/// The ship of a player who has left is run like a bot by a remaining player. On coming back, the player becomes their own owner.
/// </remarks>
public class AIService : IService, ISnapshotDataProvider<List<BotSnapshot>>
{
    const int MaxSilenceMs = 1000, SilenceCheckMs = 250;

    /// <summary>When a bot changes hands, its hits that are under way are lost. A short pause of a connection is not worth that.</summary>
    const int MinBetweenReliefsMs = 30_000;

    /// <summary>Bots that drift for a few seconds are better than bots on a slow connection for the rest of the battle.</summary>
    const int MaxRoundTripMs = 150;

    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly PlayersConnectionService _PlayersConnectionService = null!;
    [Dependency] readonly GameStateService _GameStateService = null!;
    [Dependency] readonly IGlobalContext _Host = null!;
    [Dependency] readonly ITimerProvider _TimerProvider = null!;
    [Dependency] readonly ILogger _Logger = null!;

    readonly Dictionary<byte, BotState> _BotStates = [];
    int? _LastRelief;

    public List<BotSnapshot> SnapshotData =>
    [
        .. from bot in _BotStates.Values
           select new BotSnapshot { BotShortPlayerId = bot.BotShortPlayerId, OwnerShortPlayerId = bot.OwnerShortPlayerId },
    ];

    public void Initialize()
    {
        _SignalBus.Subscribe<PlayerJoinedSignal>(signal => OnPlayerJoin(signal.UserId), this);
        _SignalBus.Subscribe<PlayerRevivedSignal>(signal => OnPlayerJoin(signal.PlayerId), this);
        _SignalBus.Subscribe<PlayerLeftSignal>(OnPlayerLeft, this);
        foreach (byte bot in _PlayerConfigs.Players.Where(player => player.IsBot).Select(ShortId))
            _BotStates.Add(bot, new BotState(bot));
        _TimerProvider.CreateTimer(RelieveSilentOwners, SilenceCheckMs, SilenceCheckMs);
    }

    /// <summary><see cref="AiConstant.NO_OWNER"/> for a bot that nobody runs, and for a player who is not a bot.</summary>
    public byte GetBotOwner(byte shortPlayerId) => _BotStates.GetValueOrDefault(shortPlayerId)?.OwnerShortPlayerId ?? AiConstant.NO_OWNER;

    /// <summary>Whether the player's client runs the bot or has run it before.</summary>
    public bool HasRun(byte player, byte bot) => _BotStates.GetValueOrDefault(bot)?.Owners.Contains(player) == true;

    public List<byte> GetControlledBots(byte shortPlayerId) => Bots(bot => bot.OwnerShortPlayerId == shortPlayerId);

    public List<byte> GetPreviousControlledBots(byte shortPlayerId) => Bots(bot => bot.PreviousOwnerShortId == shortPlayerId);

    protected virtual void OnPlayerLeft(PlayerLeftSignal signal)
    {
        byte leaver = _PlayerIdsService.GetShortPlayerId(signal.UserId);
        byte heir = HeirOf(leaver);
        if (heir != AiConstant.NO_OWNER)
            _BotStates.TryAdd(leaver, new BotState(leaver) { OwnerShortPlayerId = leaver });
        foreach (byte bot in GetControlledBots(leaver))
            SetBotOwner(_BotStates[bot], heir, leaver);
    }

    /// <summary>For the others, the bots of an owner who cannot be heard sail straight on and hold their fire.</summary>
    protected virtual void RelieveSilentOwners()
    {
        int now = Clock.Current.TickCount;
        if (_LastRelief is { } last && Maths.TicksBetween(last, now) < MinBetweenReliefsMs)
            return;

        foreach (var bot in _BotStates.Values.Where(IsAdrift))
        {
            byte owner = bot.OwnerShortPlayerId;
            byte heir = HeirOf(owner);
            if (!CanPlay(heir) || ConnectionOf(heir).RoundTripMs > MaxRoundTripMs)
                continue;
            SetBotOwner(bot, heir, owner);
            _SignalBus.FireSignal(new ForceSnapshotIterationSignal());
            _LastRelief = now;
        }
    }

    void OnPlayerJoin(string playerId)
    {
        byte player = _PlayerIdsService.GetShortPlayerId(playerId);

        // Until the player's game has loaded the battle, the other client keeps running their ship.
        bool hasLoaded = StateOf(player).Loaded;
        bool TakesOver(BotState bot) => !IsPresent(bot.OwnerShortPlayerId)
            || (hasLoaded && (bot.BotShortPlayerId == player || IsStillLoading(bot.OwnerShortPlayerId)));
        foreach (byte bot in Bots(TakesOver))
            SetBotOwner(_BotStates[bot], player, AiConstant.NO_OWNER);
    }

    /// <summary>Whether the player has returned with a restarted game, which cannot run any bots yet.</summary>
    bool IsStillLoading(byte player) => _GameStateService.CurrentGameState is GameState.InProgress && !StateOf(player).Loaded;

    /// <summary>Players who have been away are listed too, but keep their own ship.</summary>
    bool IsAdrift(BotState bot)
    {
        byte owner = bot.OwnerShortPlayerId;
        return owner != bot.BotShortPlayerId && IsPresent(owner) && !IsHeard(owner);
    }

    /// <summary>The other human with the fastest line, if possible one who can take over at once.</summary>
    byte HeirOf(byte owner) => _PlayerConfigs.Players
        .Where(player => !player.IsBot)
        .Select(ShortId)
        .Where(player => player != owner)
        .OrderByDescending(IsPresent)
        .ThenByDescending(CanPlay)
        .ThenBy(player => ConnectionOf(player).RoundTripMs)
        .FirstOrDefault(AiConstant.NO_OWNER);

    bool IsPresent(byte player) => player != AiConstant.NO_OWNER && StateOf(player).Connected;

    bool CanPlay(byte player) => IsPresent(player) && StateOf(player).Loaded && IsHeard(player);

    bool IsHeard(byte player) => ConnectionOf(player).SilenceMs <= MaxSilenceMs;

    ConnectionQuality ConnectionOf(byte player) => _Host.ConnectionOf(StateOf(player).ActorNr);

    PlayerConnectionState StateOf(byte player) => _PlayersConnectionService.GetPlayerConnectionState(_PlayerIdsService.GetPlayerId(player));

    void SetBotOwner(BotState bot, byte ownerShortPlayerId, byte previousOwner)
    {
        bot.OwnerShortPlayerId = ownerShortPlayerId;
        bot.PreviousOwnerShortId = previousOwner;
        bot.Owners.Add(ownerShortPlayerId);
        _SignalBus.FireSignal(new BotOwnerChangedSignal(bot.BotShortPlayerId));
        _Logger.Log($"bot owner changed to {ownerShortPlayerId} for bot {bot.BotShortPlayerId}");
    }

    byte ShortId(BasePlayerInfo player) => _PlayerIdsService.GetShortPlayerId(player.Id);

    List<byte> Bots(Func<BotState, bool> which) => [.. _BotStates.Values.Where(which).Select(bot => bot.BotShortPlayerId)];

    sealed class BotState(byte shortPlayerId)
    {
        public byte BotShortPlayerId => shortPlayerId;
        public byte OwnerShortPlayerId { get; set; } = AiConstant.NO_OWNER;
        public byte PreviousOwnerShortId { get; set; } = AiConstant.NO_OWNER;
        public HashSet<byte> Owners { get; } = [];
    }
}

/// <summary>In the tutorial the bots stay with their owner.</summary>
public sealed class TutorialAIService : AIService
{
    protected override void OnPlayerLeft(PlayerLeftSignal signal) { }

    protected override void RelieveSilentOwners() { }
}

namespace Quill.Referee.Players;

/// <summary>
/// Decides whose client runs each bot: the first human to join runs them all, and when a player leaves, another human takes over their
/// bots.
/// </summary>
/// <remarks>
/// The ship of a player who has left is run like a bot by a remaining player. On coming back, the player becomes their own owner.
/// </remarks>
public class AIService : IService, ISnapshotDataProvider<List<BotSnapshot>>
{
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly PlayersConnectionService _Connections = null!;
    [Dependency] readonly ILogger _Logger = null!;

    readonly Dictionary<byte, BotState> _BotStates = [];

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
        var others = _PlayerConfigs.Players.FindAll(player => !player.IsBot && player.Id != signal.UserId);
        if (others.Count > 0)
            _BotStates.TryAdd(leaver, new BotState(leaver) { OwnerShortPlayerId = leaver });

        var heir = others.Find(player => IsPresent(ShortId(player))) ?? others.FirstOrDefault();
        foreach (byte bot in GetControlledBots(leaver))
            SetBotOwner(_BotStates[bot], heir is null ? AiConstant.NO_OWNER : ShortId(heir), leaver);
    }

    void OnPlayerJoin(string playerId)
    {
        byte player = _PlayerIdsService.GetShortPlayerId(playerId);

        // Until the player's game has loaded the battle, the other client keeps running their ship.
        bool takesOwnShip = _Connections.GetPlayerConnectionState(playerId).Loaded;
        foreach (byte bot in Bots(bot => (takesOwnShip && bot.BotShortPlayerId == player) || !IsPresent(bot.OwnerShortPlayerId)))
            SetBotOwner(_BotStates[bot], player, AiConstant.NO_OWNER);
    }

    bool IsPresent(byte player) =>
        player != AiConstant.NO_OWNER && _Connections.GetPlayerConnectionState(_PlayerIdsService.GetPlayerId(player)).Connected;

    void SetBotOwner(BotState bot, byte ownerShortPlayerId, byte previousOwner)
    {
        (bot.OwnerShortPlayerId, bot.PreviousOwnerShortId) = (ownerShortPlayerId, previousOwner);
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
}

using Quill.Protocol.Snapshots;
using Quill.Referee.Pawns;
using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using Zeph.Signals;

namespace Zeph.Bots;

/// <summary>The kind of weapon that a lesson wants the bots to use.</summary>
public enum PreferredBotWeaponType { None, Cannon, Rocket, Torpedo }

/// <summary>
/// Knows every controller of a context and makes them think, those of one player in each fixed step, so that captains do not steer worse
/// where frames are slow. A player agent plays a whole bot; a simple agent drives one pawn for as long as nobody else does.
/// </summary>
public class AIService : ILoadableService, IUnloadableService
{
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly World _World = null!;
    [Dependency] readonly ISquadronInfoService? _SquadronInfoService;
    [Dependency] readonly IPawnService? _PawnService;

    /// <summary>A list, so that they think in the same order in every run.</summary>
    readonly List<IAIController> _AIAgents = [];
    readonly List<IAIController> _ThisTurn = [];
    readonly Dictionary<uint, IAIController> _SimpleAIAgents = [];
    readonly Dictionary<byte, ThicketPlayerAIController> _PlayerAIAgents = [];
    readonly Dictionary<string, float> _OverrideKeys = [];

    ulong _Seed;
    uint _Counter;

    // Switches with which lessons hold the bots back. Behaviour trees query them.
    public bool BlockAttack { get; set; }
    public bool BlockMovement { get; set; }
    public bool BlockDive { get; set; }
    public bool BlockPawnSpawn { get; set; }
    public bool BlockAbility { get; set; }
    public PreferredBotWeaponType TargetBotWeaponType { get; set; }

    /// <summary>Seconds that replace those of the waits with the same key.</summary>
    public IReadOnlyDictionary<string, float> OverrideKeys => _OverrideKeys;

    /// <summary>The controllers that think.</summary>
    public IReadOnlyList<IAIController> Agents => _AIAgents;

    public void Load()
    {
        _Seed = SeededRandom.Shared.NextUInt();
        _SignalBus.Subscribe<ControlChangedSignal>(OnControlChanged, this);
        _SignalBus.Subscribe<StateChangedSignal>(OnStateChanged, this);
        _SignalBus.Subscribe<WorldDisposeSignal>(_ => StopListening(), this);
    }

    public void Unload()
    {
        StopListening();
        foreach (var agent in _PlayerAIAgents.Values)
            agent.Dispose();
    }

    public void EnableAI()
    {
        DisableAI();
        _VantorEventProvider.OnFixedUpdate += Update;
    }

    public void DisableAI() => _VantorEventProvider.OnFixedUpdate -= Update;

    /// <summary>False, with nothing changed, for a negative time or a key that is there already.</summary>
    public bool AddOverrideKey(string key, float seconds) => seconds >= 0 && _OverrideKeys.TryAdd(key, seconds);

    public void RemoveOverrideKey(string key) => _OverrideKeys.Remove(key);

    public void RegisterAgent(IAIController agent)
    {
        if (!_AIAgents.Contains(agent))
            _AIAgents.Add(agent);
    }

    public void UnregisterAgent(IAIController agent) => _AIAgents.Remove(agent);

    /// <exception cref="ArgumentException">The pawn has an agent already.</exception>
    public void RegisterSimpleAgent(uint gameId, bool haveControlled, bool isLocal, IAIController agent)
    {
        _SimpleAIAgents.Add(gameId, agent);
        if (isLocal && !haveControlled)
            RegisterAgent(agent);
    }

    public void UnregisterSimpleAgent(uint gameId)
    {
        if (_SimpleAIAgents.Remove(gameId, out var agent))
            UnregisterAgent(agent);
    }

    public IAIController? GetSimpleAgent(uint gameId) => _SimpleAIAgents.GetValueOrDefault(gameId);

    public void RegisterPlayerAI(byte botShortPlayerId)
    {
        // The pool has one tree for each bot, so a bot that comes back must return its old one first.
        UnregisterPlayerAI(botShortPlayerId);
        _PlayerAIAgents.GetValueOrDefault(botShortPlayerId)?.Dispose();

        var agent = _PlayerAIAgents[botShortPlayerId] = GetController();
        agent.Init(botShortPlayerId);
        RegisterAgent(agent);
    }

    public void UnregisterPlayerAI(byte botShortPlayerId)
    {
        if (_PlayerAIAgents.TryGetValue(botShortPlayerId, out var agent))
            UnregisterAgent(agent);
    }

    [UnusedByGame]
    public IAIController GetBotAIByShortPlayerId(byte botShortPlayerId) => _PlayerAIAgents[botShortPlayerId];

    public void EnableSimpleAI(byte shortPlayerId)
    {
        foreach (uint pawn in _PawnService?.GetPlayerPawns(shortPlayerId) ?? [])
            EnableSimpleAI(pawn);
    }

    public void DisableSimpleAI(byte shortPlayerId)
    {
        foreach (uint pawn in _PawnService?.GetPlayerPawns(shortPlayerId) ?? [])
            DisableSimpleAI(pawn);
    }

    /// <summary>Does nothing for a pawn that another client runs: its copy here only follows.</summary>
    public void EnableSimpleAI(uint gameId)
    {
        if (GetSimpleAgent(gameId) is { } agent && _World.Has<LocalTag>(_World.Find<GameEntityId>(gameId)))
            RegisterAgent(agent);
    }

    public void DisableSimpleAI(uint gameId)
    {
        if (GetSimpleAgent(gameId) is { } agent)
            UnregisterAgent(agent);
    }

    /// <summary>Each player and pawn has its own dice, so that no bot's luck depends on when another one draws.</summary>
    internal SeededRandom DiceOf(uint id) => new((long)SeededRandom.Mix(_Seed << 32 | id));

    protected virtual ThicketPlayerAIController GetController() => new();

    protected virtual void OnStateChanged(StateChangedSignal change)
    {
        if (change.NewState is GameState.InProgress)
            EnableAI();
        else
            DisableAI();
    }

    void Update()
    {
        _Counter++;
        uint turn = _Counter % PlayerTurns.Count;

        // A thought may add and remove controllers.
        _ThisTurn.Clear();
        foreach (var agent in _AIAgents)
        {
            if (agent.ShortPlayerID == turn)
                _ThisTurn.Add(agent);
        }

        foreach (var agent in _ThisTurn)
            Think(agent);
    }

    static void Think(IAIController agent)
    {
        try
        {
            agent.Update();
        }
        catch (Exception exception)
        {
            Log.Once($"A bot with the tree {agent.Tree?.Path}", exception);
            agent.Tree?.Restart();
        }
    }

    void OnControlChanged(ControlChangedSignal change)
    {
        var taken = WithSquadron(change.NewControlledId);

        // Helicopters that are landing troops fly on without their player, who watches.
        if (!_World.Has<OnLandingTask>(change.NewControlledEntity))
        {
            foreach (uint pawn in taken)
                DisableSimpleAI(pawn);
        }

        // The successor of a lost leader flies on with the same squadron.
        if (taken.Contains(change.PreviousControlledId))
            return;
        foreach (uint pawn in WithSquadron(change.PreviousControlledId))
        {
            GetSimpleAgent(pawn)?.Restart();
            EnableSimpleAI(pawn);
        }
    }

    IReadOnlyList<uint> WithSquadron(uint gameId) => _SquadronInfoService is { } squadrons && squadrons.IsSquadronMember(gameId)
        ? squadrons.GetSquadronParticipants(squadrons.GetSquadronGameId(gameId))
        : [gameId];

    void StopListening()
    {
        DisableAI();
        _SignalBus.UnSubscribeFromAll(this);
    }
}

/*
 * Lets a test play a whole match in memory, acting for its players and looking into the room's
 * services. Started builds a match, joins the other humans and runs it on until tests can begin.
 * Each client passes through Watch, which files what it receives in its player's inbox. A test
 * builds messages with Shot, Hit or Effect, passes them to Send, which also lets the room run, and
 * then reads Health, Rows or Inbox. The Recorder gathers what the room logs, warnings apart from
 * notes.
 */
using Quill.Logging;
using Quill.Referee.Damage;
using Quill.Referee.Flow;
using Quill.Referee.Shooting;
using Quill.Room.Configuration;

namespace Quill.Tests;

/// <summary>A match and everything tests need around it. Player 0 joined first, and so runs the bots.</summary>
sealed class TestMatch : LocalMatch, IGlobalContext
{
    readonly List<HeadlessClient> _Clients = [];
    readonly Dictionary<int, List<object>> _Inboxes = [];

    public TestMatch(SampleBattle battle, IServerConfigurationService? settings = null, Clock? clock = null)
        : this(battle, settings ?? new ServerConfigurationService(), new Recorder(), clock) { }

    /// <summary>
    /// The base constructor needs the log before Log can be set, so the public constructor creates
    /// the Recorder and hands it through here.
    /// </summary>
    TestMatch(SampleBattle battle, IServerConfigurationService settings, Recorder log, Clock? clock) : base(battle, settings, log, clock)
    {
        Log = log;
        Watch(Creator);
    }

    public Recorder Log { get; }

    /// <summary>Sees each message that leaves the room, with its receivers, reliability and channel.</summary>
    public Action<object, IReadOnlyList<int>, bool, byte>? OnSent { get; set; }

    /// <summary>The players' connections, which are perfect unless a test says otherwise.</summary>
    public Dictionary<int, ConnectionQuality> Connections { get; } = [];

    public int Now => Clock.TickCount;
    public GameState State => Get<GameStateService>().CurrentGameState;

    /// <summary>
    /// The last match is the newest client, so a player who has entered again sends through the new
    /// connection. A player who never entered makes this throw.
    /// </summary>
    public HeadlessClient this[int player] => _Clients.Last(client => client.Player == player);

    /// <summary>A match in progress that all its humans have joined: by default human 0 and bot 2 against human 1 and bot 3.</summary>
    public static TestMatch Started(SampleBattle? battle = null, IServerConfigurationService? settings = null, Clock? clock = null)
    {
        battle ??= new SampleBattle(players: 4, humans: 2);
        var match = new TestMatch(battle, settings, clock);
        // Player 0 is the Creator, whom the constructor already watches, so the loop starts at 1.
        // With two humans only player 1 enters here.
        for (int player = 1; player < battle.Players.Players.Count(other => !other.IsBot); player++)
            match.Enter(player);
        match.Run(5200);
        // Warnings from the start are dropped, so a test finds in Lines only what it caused
        // itself. Notes are kept.
        match.Log.Lines.Clear();
        return match;
    }

    public HeadlessClient Enter(int player) => Watch(Join(player));

    public T Get<T>() where T : class => Room.Container.Require<T>();

    public T Part<T>() => Get<ISnapshotDataProvider<T>>().SnapshotData;

    public List<T> Rows<T>() => Part<List<T>>();

    /// <summary>
    /// The result is a copy, so messages that arrive later do not change a list that a test already
    /// holds.
    /// </summary>
    public List<T> Inbox<T>(int player) => [.. _Inboxes[player].OfType<T>()];

    /// <summary>
    /// An unknown id gives NaN, for which comparisons such as greater than zero are false.
    /// </summary>
    public float Health(uint id) => Get<HealthService>().TryGetDamagableState(id, out var state) ? state.HealthAmount : float.NaN;

    public int Ammunition(uint id) => Get<AmmunitionService>().GetAmmunitionCount(id);

    /// <summary>Sends messages and waits for the room's responses.</summary>
    public void Send(int player, params object[] messages)
    {
        Array.ForEach(messages, this[player].Send);
        Run(3 * StepMs);
    }

    public void Kill(params uint[] ids) => Array.ForEach(ids, Get<HealthService>().ForceKill);

    public static ShootMessage Shot(uint projectile) => new() { Data = new() { ProjectileId = projectile } };

    /// <summary>
    /// The time of the hit is relative to Now, so a negative inMs places it in the past.
    /// </summary>
    public HitMessage Hit(uint projectile, uint victim, float amount, int inMs = 0, byte sector = HitMessageData.NoDetonation) => new()
    {
        Data = new()
        {
            ProjectileId = projectile,
            HitTimestamp = Now + inMs,
            DetonatedSector = sector,
            HitDamages = [new() { VictimId = victim, DamageAmount = amount }],
        },
    };

    public ApplyStatusEffectMessage Effect(uint source, uint target, string id, int forMs = 60_000) => new()
    {
        Data = new() { SourceGameId = source, TargetGameId = target, EffectId = id, StartTimestamp = Now, EndTimestamp = Now + forMs },
    };

    public override void BroadcastMessage(byte[] serializedMessage, IReadOnlyList<int> receivers, bool reliable, byte channelId)
    {
        // Messages are unpacked only while somebody listens. One that cannot be unpacked is not
        // shown to OnSent but is still sent on below.
        if (OnSent is not null && new MessageDataSerializer().TryUnpack(serializedMessage, int.MaxValue, out object? message))
            OnSent(message, receivers, reliable, channelId);
        base.BroadcastMessage(serializedMessage, receivers, reliable, channelId);
    }

    /// <summary>
    /// Actor numbers are one above player numbers: actor 1 looks up player 0. A player without an
    /// entry gets the default quality.
    /// </summary>
    ConnectionQuality IGlobalContext.ConnectionOf(int actorNr) => Connections.GetValueOrDefault(actorNr - 1);

    HeadlessClient Watch(HeadlessClient client)
    {
        _Clients.Add(client);
        // TryAdd keeps an existing inbox, so a player who enters again goes on filling the same
        // list. The subscription below is bound to that very list, which must therefore not be
        // replaced.
        _Inboxes.TryAdd(client.Player, []);
        client.Received += _Inboxes[client.Player].Add;
        return client;
    }
}

sealed class Recorder : ILogger
{
    /// <summary>Warnings and errors.</summary>
    public List<string> Lines { get; } = [];
    public List<string> Notes { get; } = [];

    public void Log(object? message) => Notes.Add($"{message}");
    public void LogWarning(object? message) => Lines.Add($"{message}");
    public void LogError(object? message) => Lines.Add($"{message}");
}

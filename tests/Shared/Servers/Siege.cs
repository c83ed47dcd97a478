/*
 * Runs a six-player match in process, bombards its room with mangled messages and collects every
 * broken promise as text. Run sets up the match and the attacker, keeps a snapshot from before the
 * flood, lets Flood spread the messages over 400 seconds of match time, then compares the state
 * afterwards and lets the clock run out. Breaches, GrownBytes and the set of relayed ids build up
 * in the instance and are not reset, so each run needs a new Siege.
 */
using Quill.Demo;
using Quill.Logging;
using Quill.Messaging;
using Quill.Protocol;
using Quill.Protocol.Messages;
using Quill.Protocol.Snapshots;
using Quill.Room.Configuration;
using static Quill.Demo.SampleBattle;

namespace Quill.Tests;

/// <summary>A stranger and one player flood a running match with bad messages while an honest client watches.</summary>
public sealed class Siege
{
    /// <summary>The difference in memory use between two readings when nothing grows.</summary>
    public const long MemoryNoiseBytes = 256 << 10;

    const int Players = 6;
    const int Attacker = 1;
    const int AttackerActor = 2;
    const int StrangerActor = 9;
    const string Stranger = "stranger";

    /// <summary>The room remembers projectiles for a minute, so by half time it holds as much as it ever should.</summary>
    const int Seconds = 400;
    /// <summary>
    /// The match lasts this much longer than the flood, so it must still be in progress after the
    /// last message. Running 12 more seconds then passes its end.
    /// </summary>
    const int SpareSeconds = 10;

    /// <summary>
    /// Short player ids in whose name the creator was told of an action, gathered from the moment
    /// the match exists.
    /// </summary>
    readonly HashSet<byte> _RelayedFor = [];

    /// <summary>The promises that the room did not keep.</summary>
    public List<string> Breaches { get; } = [];

    /// <summary>Growth over the second half of the flood, in the whole process.</summary>
    public long GrownBytes { get; private set; }

    /// <summary>Lets exceptions from the room through.</summary>
    public void Run(int messages)
    {
        // Declared before the match and so disposed after it, which keeps the capture open while
        // the match shuts down.
        using var log = Log.Capture();
        using var match = new LocalMatch(Battle(), new ServerConfigurationService(), new VantorLogger());
        match.Creator.Received += message => _RelayedFor.UnionWith(ActingIds(message).Select(id => id.GetShortPlayerId()));
        match.Room.OnJoin(UserId(Attacker), AttackerActor);
        Report(new PlayerLoaded());
        match.Run(5200);
        Report(new UpdateConnectedMessage());
        var start = match.Creator.State!;
        // Drops what joining and loading have logged, so that the checks below judge only the
        // stranger's attempt to join and the flood.
        log.Entries.Clear();
        Expect(!match.Room.OnJoin(Stranger, StrangerActor), "The stranger is not let in.");

        Flood(match, messages);
        var end = match.Creator.State!;
        Expect(end.GameStateSnapshot!.GameState == GameState.InProgress, "The match runs to the last message.");
        Expect(OfOthers(start).SequenceEqual(OfOthers(end)), "Nothing of the other players is commanded.");
        // Fails on an empty set too: a room that relayed nothing at all would not pass.
        Expect(_RelayedFor.SetEquals([Attacker]), "What the attacker does is passed on, and in nobody else's name.");
        // The text before the first ": " counts as the kind, so two lines that differ only after
        // it are duplicates. Requiring more than two lines keeps the check from passing on an
        // empty log.
        var ignored = log.Warnings.Where(line => line.StartsWith("Ignored")).Select(line => line.Split(": ")[0]).ToList();
        Expect(ignored.Count > 2 && ignored.Distinct().Count() == ignored.Count, "Each kind is logged once for each sender.");
        Expect(log.Errors.Count <= 101 && log.Entries.All(entry => entry.Exception is null), "The log is short and free of exceptions.");

        match.Run((SpareSeconds + 2) * 1000);
        Expect(match.Creator.State!.GameEndSnapshot!.EndReason == EndReason.TimeEnd, "The match ends when its time is up.");

        void Report(object message) =>
            match.Room.OnRaiseEvent(0, new MessageDataSerializer().Pack(message), UserId(Attacker), AttackerActor);
    }

    static SampleBattle Battle()
    {
        var battle = new SampleBattle(Players, humans: 2);
        battle.Time.GameTime = Seconds + SpareSeconds;
        battle.Weapons.Weapons.Single(weapon => weapon.GameId == Torpedoes(Attacker)).AmmunitionCount = -1;
        battle.Abilities.Abilities.Single(ability => ability.GameId == Repair(Attacker)).AmmunitionCount = -1;

        // Any player may report damage, so the other ships are unsinkable.
        foreach (var ship in battle.Ships.Ships.Where(ship => IsOthers(ship.GameId)))
            battle.Health.HealthInfos.Single(unit => unit.GameId == ship.GameId).MaxHealth = float.PositiveInfinity;
        return battle;
    }

    void Flood(LocalMatch match, int messages)
    {
        const int steps = Seconds * 1000 / LocalMatch.StepMs;
        var mangler = new MessageMangler(seed: 1, Attacker, Players);
        long halfway = 0;
        for (int step = 0, sent = 0; step < steps; step++)
        {
            // The quota is cumulative, so rounding never loses a message: 10 messages in 4 steps
            // go out as 2, 3, 2 and 3. The long operand keeps the product from overflowing an int.
            for (; sent < (step + 1L) * messages / steps; sent++)
            {
                // Messages 0, 4, 8 and so on come from the stranger, whom the room has turned
                // away; the other three quarters come from the attacker.
                var (user, actor) = sent % 4 == 0 ? (Stranger, StrangerActor) : (UserId(Attacker), AttackerActor);
                match.Room.OnRaiseEvent(0, mangler.Next(), user, actor);
            }

            match.Run(LocalMatch.StepMs);
            // Read after this step has been simulated. Both readings force a full collection, so
            // garbage does not count as growth.
            if (step == steps / 2)
                halfway = GC.GetTotalMemory(forceFullCollection: true);
        }

        GrownBytes = GC.GetTotalMemory(forceFullCollection: true) - halfway;
    }

    /// <summary>
    /// Notes the breach instead of throwing, so one run can report several.
    /// </summary>
    void Expect(bool kept, string promise)
    {
        if (!kept)
            Breaches.Add(promise);
    }

    /// <summary>
    /// Null and 0 name no owner and count as nobody's, so such rows stay out of the comparison.
    /// </summary>
    static bool IsOthers(uint? id) => id is { } value and not 0 && value.GetShortPlayerId() != Attacker;

    /// <summary>
    /// Rows are compared in order through their own Equals. The first six lists leave out what
    /// belongs to the attacker, which may change; the last four are taken whole, so there even the
    /// attacker's rows must stay the same.
    /// </summary>
    static List<object> OfOthers(TestGameModeSnapshot state) =>
    [
        .. state.AmmunitionSnapshots!.Where(row => IsOthers(row.GameEntityID)),
        .. state.SpawnPawnSnapshots!.Where(row => IsOthers(row.GameId)),
        .. state.SquadronSnapshots!.Where(row => IsOthers(row.GameId)),
        .. state.LandingZoneSnapshots!.Where(row => IsOthers(row.SquadronId)),
        .. state.StatusEffectSnapshots!.Where(row => IsOthers(row.SourceGameId)),
        .. state.PlayerGameStateSnapshots!.Where(row => row.ShortPlayerId != Attacker),
        .. state.PlayerLoadingStatusSnapshot!,
        .. state.SpawnShipStatusSnapshot!,
        .. state.BotSnapshots!,
        .. state.BuffSnapshots!,
    ];

    /// <summary>
    /// A kamikaze launch yields both the craft and its source, so a forged id in either place shows
    /// up. Messages of other types, and a shot without data, add nothing.
    /// </summary>
    static uint[] ActingIds(object message) => message switch
    {
        ShootMessageResponse { Data: { } shot } => [shot.ProjectileId],
        HitMessageResponse hit => [hit.Data.ProjectileId],
        AbilityActivateMessageResponse use => [use.Data.AbilityGameId],
        LaunchKamikazeMessageResponse launch => [launch.Data.KamikazeId, launch.Data.SourceId],
        SuccessfulKamikazeResponseMessage strike => [strike.KamikazeId],
        ProjectileSyncResponse sync => [sync.ProjectileSyncData.GameId],
        _ => [],
    };
}

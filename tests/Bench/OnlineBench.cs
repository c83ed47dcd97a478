/*
 * Plays two battles side by side on local test servers, one on a line with its default settings
 * and one with delay, jitter and loss, and measures how far the clients stray from the room and
 * from one another. Run polls both until they are over or the time is up, and only then lets each
 * Judge its data. Meanwhile the players' callbacks, Watch and Witness, fill concurrent collections
 * that all clients of a battle share. IsOver has to be polled, because its getter is what compares
 * the clients with the room.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using Quill.Net;
using Quill.Protocol.Configs;
using Quill.Referee.Damage;
using Quill.Signals;
using Quill.Tests;
using Vantor.Entities;
using Zeph.Abilities;
using Zeph.Contexts;
using Zeph.Lifecycle;
using Zeph.Match;
using Zeph.Net;
using Zeph.Startup;
using Zeph.Tests.Online;
using static Zeph.Tests.Online.OnlinePlayer;

namespace Zeph.Bench;

/// <summary>
/// Whole games play a battle to its end over real sockets, in real time: on a clean line and, beside it, on a poor one. All units have a
/// tenth of their health and the match three minutes, so that one team is sunk soon or there is a draw.
/// </summary>
[Bench("online")]
public sealed class OnlineBench : Benchmark
{
    /// <summary>Every class, so that aircraft, landings, dives, smoke and mines are included.</summary>
    static readonly string[] _Ships =
        ["empyrant", "aurevanne", "hestermark", "farrowmar", "ithrakar", "noctaline", "vorgrimm", "sorvennar", "torrevik", "strixalle"];

    static readonly TimeSpan _NewsPause = TimeSpan.FromSeconds(5);

    public override string Usage => """
          --players N        so many clients in each battle; bots take the other places (10)
          --fight SECONDS    stop after so long, with the battles undecided
        """;

    public override void Run(Report report)
    {
        // With 1 asked for, 2 play; with 50, 10 do. The upper bound also keeps the index into
        // _Ships valid when Judge names the ships.
        int players = Math.Clamp(Switches.Number<int>("--players") ?? _Ships.Length, 2, _Ships.Length);
        // Without the switch this stays null, and a comparison with null is false, so the loop
        // below then ends only with the battles.
        double? seconds = Switches.Number<double>("--fight");
        using var clean = new Battle("clean", players, (port, seed) => new PoorLine(port, seed));
        using var poor = new Battle("poor", players, (port, seed) => new PoorLine(port, seed) { DelayMs = 150, JitterMs = 30, Loss = 0.2 });
        var watch = Stopwatch.StartNew();
        // The single & reads both getters in each round. With && the poor battle would not be
        // compared until the clean one was over, and its players could have left for port by then.
        while (!(clean.IsOver & poor.IsOver) && !(watch.Elapsed.TotalSeconds > seconds))
        {
            // An end, or the limit of --fight, is noticed only after the pause, so a run can last
            // about five seconds longer than asked.
            Thread.Sleep(_NewsPause);
            Console.WriteLine($"  after {watch.Elapsed.TotalSeconds:N0} s: {clean.Afloat} and {poor.Afloat} ships afloat");
        }

        clean.Judge(report);
        poor.Judge(report);
    }

    sealed class Battle : IDisposable
    {
        const float Near = 2, HealthShare = 0.1f, MatchSeconds = 180;

        /// <summary>Seconds before the end within which some clients may not have heard of a shot yet.</summary>
        const double SecondsForNews = 3;

        /// <summary>A position that its owner has not updated for this long belongs to a pawn that no longer exists there.</summary>
        const double FreshSeconds = 0.1;

        /// <summary>
        /// Pawns that are dead or tagged as kamikaze are left out, so their positions are neither
        /// recorded nor compared.
        /// </summary>
        static readonly Query _Pawns = Query.All<PawnTypeData, GameEntityId, TransformViewData, VelocityData>()
            .None<DeadTag, KamikazeTag>();

        readonly string _Name;
        readonly TestServers _Servers = new();
        readonly Barrier _Party;
        readonly List<OnlinePlayer> _Players;
        /// <summary>
        /// All times of a battle are seconds since this one stamp, which makes the frames of
        /// different clients comparable.
        /// </summary>
        readonly long _Start = Stopwatch.GetTimestamp();
        /// <summary>
        /// The last position of each pawn as its own client drew it, by entity id. The owner
        /// overwrites it each frame, and the other clients measure their picture against it.
        /// </summary>
        readonly ConcurrentDictionary<uint, (Vector3 Place, Vector3 Velocity, double Time)> _Truth = [];
        readonly ConcurrentDictionary<PawnType, ConcurrentQueue<float>> _Misses = [];
        /// <summary>
        /// The inner dictionary serves as a set of clients. Two clients under one key mean that
        /// both hold the same effect on the same victim as their own.
        /// </summary>
        readonly ConcurrentDictionary<(uint Victim, string Effect, int Start), ConcurrentDictionary<OnlinePlayer, bool>> _Reporters = [];
        /// <summary>
        /// Since is the time of the first sighting, and later ones only raise Witnesses.
        /// </summary>
        readonly ConcurrentDictionary<(uint Projectile, int Timestamp), (int Witnesses, double Since)> _Shots = [];
        double _Began, _LastFought;
        /// <summary>
        /// Null until the clients have been compared with the room, so it also tells IsOver and
        /// Judge whether that has happened.
        /// </summary>
        int? _Dissenters;

        public Battle(string name, int players, Func<int, int, PoorLine> line)
        {
            _Name = name;
            _Party = new Barrier(players);
            int port = _Servers.Address.RoomsPort;
            _Players =
            [
                .. _Ships.Take(players)
                    .Select((ship, seed) => new OnlinePlayer(_Servers.Address, Start(ship), _Party, line(port, seed), Shorten)),
            ];
            // The barrier has a place for each player, so the whole list is created before the
            // first one is awaited.
            foreach (var player in _Players)
            {
                player.AwaitBattle();
                // Get answers for the client in whose context it runs, so the subscription has to
                // be made inside Do.
                player.Do(() => Get<SignalBus>().Subscribe<ShootData>(shot => Witness(player, shot), this));
                player.Fought += () => Watch(player);
            }

            // Witness ignores shots while this is 0. Until here some clients had no subscription
            // yet, and their shots would seem to have been missed.
            _Began = Now;
        }

        /// <summary>The clients are compared with the room immediately, since their players return to port soon after the end.</summary>
        public bool IsOver
        {
            // The first read after no player is in progress any more can block for ten seconds or
            // more while the clients settle. Later reads return at once.
            get
            {
                if (_Dissenters is null && !_Players.Exists(player => player.State is GameState.InProgress))
                    _Dissenters = CountDissenters();
                return _Dissenters is not null;
            }
        }

        /// <summary>
        /// The room's health service is asked and not a client, so a bad line cannot distort the
        /// count.
        /// </summary>
        public int Afloat => _Servers.InRoom(room =>
        {
            var health = room.Require<Quill.Referee.Damage.HealthService>();
            return room.Require<ShipConfigs>().Ships.Count(ship => health.IsAlive(ship.GameId));
        });

        double Now => Stopwatch.GetElapsedTime(_Start).TotalSeconds;

        public void Judge(Report report)
        {
            Console.WriteLine($"  the {_Name} line");
            var errors = _Players.SelectMany(player => player.Errors).ToList();
            foreach (string error in errors.Distinct().Take(10))
                Console.WriteLine(error);
            report.Figure("logged errors", errors.Count, "", atMost: 0);
            report.Figure("the battle lasted", _LastFought - _Began, "s");
            // When --fight ended the battle early there was no comparison, and the figure is left
            // out instead of being shown as 0.
            if (_Dissenters is { } dissenters)
                report.Figure("clients that differ from the room in health, damage or winner", dissenters, "", atMost: 0);

            foreach (var (kind, misses) in _Misses.OrderBy(each => each.Key))
            {
                float[] sorted = [.. misses.Order()];
                // Of 200 misses this takes sorted[190], and of a single one sorted[0]. The array
                // is not empty, since Note adds a miss to each queue it creates. Only ships have a
                // limit; the figures of other kinds are for information.
                report.Figure($"{kind}: 95 of 100 remote ones are drawn within", sorted[sorted.Length * 95 / 100], "m",
                    atMost: kind is PawnType.Ship ? Near : null);
            }

            // The margin counts back from the last frame of fighting. Now would be too late, as it
            // includes the time spent on the comparison.
            var shots = _Shots.Values.Where(shot => shot.Since < _LastFought - SecondsForNews).ToList();
            report.Figure("shots that every client saw", Percent(shots, shot => shot.Witnesses == _Players.Count), "%", atLeast: 99);
            report.Figure("fires and leaks", _Reporters.Count, "");
            report.Figure("of them reported by more than one client", _Reporters.Values.Count(who => who.Count > 1), "", atMost: 0);
            // The players were created in the order of _Ships, so one index fits both.
            foreach (var (index, player) in _Players.Index())
            {
                // An average over the whole life of the battle object, with loading and the final
                // comparison included.
                double down = player.Line.BytesDown / Now;
                report.Figure($"the {_Ships[index]} receives {down:N0} bytes a second and sends", player.Line.BytesUp / Now, "");
            }
        }

        public void Dispose()
        {
            // The players go first, since they still use the servers and the barrier.
            _Players.ForEach(player => player.Dispose());
            _Servers.Dispose();
            _Party.Dispose();
        }

        /// <summary>The options with which all players get into one battle. Otherwise new ones would meet at most two others.</summary>
        static StartOptions Start(string ship) => new(FirstContext.TeamBattle, ShipRoster.Require(ship).Id)
        {
            Autopilot = true,
            Map = Scenes.map_2_coastal,
            Debug = new(DebugMode: true),
        };

        /// <summary>The room and all clients take their rules from its creator.</summary>
        static void Shorten(Quill.Tasks.Task task)
        {
            // Called for the tasks of each client, but only the one that enters a room matters:
            // the rules must be changed before they reach the room. Every client does so, as any
            // of them may become the creator.
            if (task is not CreateOrJoinRoom)
                return;
            var configs = Get<ClientConfigsService>().Configs;
            configs.OfType<TimeConfig>().Single().GameTime = MatchSeconds;
            // Health is multiplied in place, 1000 becoming 100, so this relies on running once for
            // each set of configs.
            foreach (var unit in configs.OfType<HealthConfig>().Single().HealthInfos)
                unit.MaxHealth *= HealthShare;
        }

        /// <summary>
        /// For an empty collection this is 0.0 / 0, which is NaN. Report counts NaN as a missed
        /// limit, so a battle without shots does not pass.
        /// </summary>
        static double Percent<T>(ICollection<T> all, Func<T, bool> counts) => 100.0 * all.Count(counts) / all.Count;

        /// <summary>
        /// Runs once for each client that hears of a shot. With ten clients a shot should reach 10.
        /// The update only computes a new value, because ConcurrentDictionary may call it more than
        /// once.
        /// </summary>
        void Witness(OnlinePlayer player, ShootData shot)
        {
            if (_Began > 0 && !shot.IsFakeShot)
                _Shots.AddOrUpdate((shot.ProjectileId, shot.ShootTimestamp), (1, Now), (_, seen) => (seen.Witnesses + 1, seen.Since));
        }

        void Watch(OnlinePlayer player)
        {
            var world = Get<World>();
            // The start of the frame is used and not the present moment, so that the time spent on
            // the frame's work does not count as movement.
            double now = Stopwatch.GetElapsedTime(_Start, player.FrameBegan).TotalSeconds;
            _LastFought = now;
            foreach (var pawn in world.Each(_Pawns))
            {
                uint id = world.Get<GameEntityId>(pawn).Id;
                var drawn = world.Get<TransformViewData>(pawn).Position;
                // The owner's position is moved along its velocity to the viewer's frame,
                // backwards if that frame is the earlier one. A ship at 100 m with 20 m/s,
                // recorded at 10.00 s, is expected at 101 m at 10.05 s; drawn at 100.4 m, it
                // misses by 0.6 m.
                if (world.Has<LocalTag>(pawn))
                    _Truth[id] = (drawn, world.Get<VelocityData>(pawn).Velocity, now);
                else if (_Truth.TryGetValue(id, out var truth) && Math.Abs(now - truth.Time) < FreshSeconds)
                    Note(world.Get<PawnTypeData>(pawn).PawnType, truth.Place + truth.Velocity * (float)(now - truth.Time) - drawn);
            }

            // Only effects that this client holds as local are noted. They are seen again each
            // frame, which changes nothing, as the entry for the player is just set again.
            foreach (var effect in world.Each<BaseStatusEffectData, LocalTag>())
            {
                var ids = world.Get<BaseStatusEffectData>(effect);
                int start = world.Get<StartStatusEffectTimestampData>(effect).Value;
                if (ids.StatusEffectType is StatusEffectType.Fire or StatusEffectType.Sink)
                    _Reporters.GetOrAdd((ids.TargetGameId, $"{ids.EffectId}", start), _ => [])[player] = true;
            }
        }

        void Note(PawnType kind, Vector3 miss) => _Misses.GetOrAdd(kind, _ => []).Enqueue(miss.Length());

        /// <summary>Shells that were in the air at the end still land, so the clients get a while to come to rest.</summary>
        int CountDissenters()
        {
            var watch = Stopwatch.StartNew();
            int dissenters;
            do
            {
                // The room is asked anew in each round, because late shells change its result as
                // well. The loop ends with the first round in which all agree, or after about ten
                // seconds.
                string verdict = _Servers.InRoom(RoomsVerdict);
                dissenters = _Players.Count(player => player.Ask(ClientsVerdict) != verdict);
            }
            while (dissenters > 0 && watch.Elapsed < TimeSpan.FromSeconds(10));
            return dissenters;
        }

        static string RoomsVerdict(VantorDI.Container room)
        {
            var health = room.Require<Quill.Referee.Damage.HealthService>();
            // A lookup gives an empty group for a player who dealt nothing, so the sum is 0 and
            // not an error.
            var dealt = room.Require<DamageTallyService>().SnapshotData.ToLookup(row => row.DealerShortPlayerId, row => row.Amount ?? 0);
            return Verdict(room.Require<ShipConfigs>(), room.Require<Quill.Referee.Flow.GameEndService>().SnapshotData.WinnerTeam,
                ship => health.TryGetDamagableState(ship, out var state) ? state.HealthAmount : 0, player => dealt[player].Sum());
        }

        /// <summary>The result according to the client's world, where a dead or missing ship has no health.</summary>
        static string ClientsVerdict() => Verdict(Get<ShipConfigs>(), Get<GameStateService>().WinnerTeam, id =>
        {
            var world = Get<World>();
            var ship = world.MainPawnOf(id.GetShortPlayerId());
            return world.IsLiving(ship) ? world.Get<HealthData>(ship).HealthApproved : 0;
        }, Get<DamageStatisticsService>().GetPlayerTotalDamage);

        /// <summary>
        /// Both sides are turned into one text and compared as such, so they must list the ships in
        /// the same order. With winner 1, 349.6 health and 1200.2 damage, a ship gives "1:
        /// 350/1200". Without a winner the text starts with the colon.
        /// </summary>
        static string Verdict(ShipConfigs ships, byte? winner, Func<uint, float> healthOf, Func<byte, float> damageBy) =>
            $"{winner}: {string.Join(' ', ships.Ships.Select(ship => $"{Whole(healthOf(ship.GameId))}/{Whole(damageBy(ship.GameId.GetShortPlayerId()))}"))}";

        /// <summary>
        /// Rounding hides small float differences, though not those that straddle a half. Health
        /// below zero becomes 0, so an overkill equals a ship that is gone.
        /// </summary>
        static float Whole(float amount) => MathF.Max(0, MathF.Round(amount));
    }
}

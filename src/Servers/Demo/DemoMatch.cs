/*
 * Plays a scripted battle in a local match and writes its course as lines of text. The caller
 * repeats Step until it returns false, and disposes the match afterwards. Each Step advances the
 * match, compares the client's snapshots with the remembered _Health and _State, prints what
 * differs, and fires a salvo when one is due. FireSalvo chooses shooters and targets by that
 * _Health, so a ship drops out once a snapshot has shown it at 0.
 */
using Quill.Logging;
using Quill.Protocol;
using Quill.Protocol.Messages;
using Quill.Protocol.Snapshots;
using Quill.Referee.Flow;
using Quill.Room.Configuration;

namespace Quill.Demo;

/// <summary>One human and nine bots shell each other by script. The output comes from the client's snapshots.</summary>
public sealed class DemoMatch : IDisposable
{
    const int Players = 10;
    const int SalvoMs = 1500;
    const int FlightMs = 600;
    const int BarLength = 10;

    readonly SampleBattle _Battle = new(Players, humans: 1);
    readonly LocalMatch _Match;
    readonly TextWriter _Output;
    /// <summary>
    /// Begins with full health, so the first snapshot prints nothing unless a ship is already
    /// damaged.
    /// </summary>
    readonly float[] _Health = [.. Enumerable.Repeat(SampleBattle.ShipHealth, Players)];
    GameState _State;
    int _NextSalvo;
    uint _Salvos;

    public DemoMatch(TextWriter output)
    {
        _Output = output;
        _Match = new LocalMatch(_Battle, new OfflineServerConfigsProvider(), new LoggerStub());
        // Say reads the match's clock, so _Output and _Match must be set before this.
        Say($"The room is open: {Name(0)} and {Players - 1} bots.");
        ShowState(_Match.Room.Container.Require<GameStateService>().SnapshotData);
    }

    int Now => _Match.Clock.TickCount;

    /// <summary>Plays one step of <see cref="LocalMatch.StepMs"/>. False when the match is over.</summary>
    public bool Step()
    {
        _Match.Run(LocalMatch.StepMs);
        // Until the client has all three snapshots there is nothing to show, and the match counts
        // as running.
        if (_Match.Creator.State is not { GameStateSnapshot: { } state, GameEndSnapshot: { } end, DamageableSnapshot: { } health })
            return true;

        // Health comes before the state, so that the last sinkings are printed ahead of the end.
        ShowHealth(health);
        ShowState(state);
        if (_State == GameState.InProgress && Now >= _NextSalvo)
            FireSalvo();
        if (_State != GameState.Finished)
            return true;

        Say($"The end: {end.EndReason}. " + (end.WinnerTeam == GameEndService.NoWinner ? "Nobody wins." : $"Team {end.WinnerTeam} wins."));
        return false;
    }

    public void Dispose() => _Match.Dispose();

    /// <summary>The only client also runs the bots, so it reports everybody's shots.</summary>
    void FireSalvo()
    {
        // Starting from 0, _NextSalvo lets the first salvo go at the first step in progress. If
        // that is at 4000 ms, its hits are stamped 4600 and the next salvo is due at 5500.
        _NextSalvo = Now + SalvoMs;
        _Salvos++;
        int[] afloat = [.. Enumerable.Range(0, Players).Where(player => _Health[player] > 0)];
        foreach (int shooter in afloat)
        {
            int[] enemies = Array.FindAll(afloat, player => Team(player) != Team(shooter));
            // Without an enemy, everybody afloat is on one team, so the remaining shooters would
            // find none either.
            if (enemies.Length == 0)
                return;

            // The salvo number keeps one gun's shells apart. Shells of different guns stay
            // distinct as long as the guns' ids are further apart than the number of salvos.
            uint shell = SampleBattle.Gun(shooter) + _Salvos;
            var damage = new HitDamage
            {
                VictimId = SampleBattle.Ship(SeededRandom.Shared.Pick(enemies)),
                DamageAmount = SeededRandom.Shared.Range(80, 240),
            };
            var hit = new HitMessageData
            {
                ProjectileId = shell,
                ShootTimestamp = Now,
                HitTimestamp = Now + FlightMs,
                HitDamages = [damage],
                DetonatedSector = HitMessageData.NoDetonation,
            };
            _Match.Creator.Send(new ShootMessage { Data = new ShootData { ProjectileId = shell, ShootTimestamp = Now } });
            _Match.Creator.Send(new HitMessage { Data = hit });
        }
    }

    void ShowState(GameStateSnapshot state)
    {
        if (state.GameState is not { } current || current == _State)
            return;

        _State = current;
        Say(current == GameState.Preparation ? $"{current}: the match starts at {Time(state.GameStartTimestamp ?? 0)}" : $"{current}");
    }

    void ShowHealth(List<DamageableSnapshot> rows)
    {
        // Brings the rows into player order, the order of _Health. First throws if a ship has no
        // row.
        var ships =
            Enumerable.Range(0, Players).Select(player => rows.First(row => row.GameEntityID == SampleBattle.Ship(player))).ToList();
        if (ships.Select(ship => ship.HealthAmount ?? 0).SequenceEqual(_Health))
            return;

        foreach (var (player, ship) in ships.Index())
        {
            // Needs the old health to report a sinking only once, so _Health is overwritten
            // afterwards. A missing amount counts as 0 but is not reported as a sinking.
            if (_Health[player] > 0 && ship is { HealthAmount: 0, KillerGameId: { } killer })
                Say($"{Name(killer.GetShortPlayerId())} sinks {Name(player)}.");
            _Health[player] = ship.HealthAmount ?? 0;
        }

        foreach (var team in Enumerable.Range(0, Players).GroupBy(Team))
            Say($"  team {team.Key}  {string.Join(" ", team.Select(player => Bar(_Health[player])))}");
    }

    static string Bar(float health)
    {
        // Rounds up, so a ship afloat shows at least one mark: 4% of full health gives 0.4 and
        // thus 1, while 35% gives 4.
        int filled = Maths.CeilToInt(BarLength * health / SampleBattle.ShipHealth);
        return $"[{new string('#', filled).PadRight(BarLength, '.')} {health,4:0}]";
    }

    /// <summary>
    /// 75350 becomes 01:15.3: further digits are cut off, not rounded, and hours are not shown.
    /// </summary>
    static string Time(int milliseconds) => TimeSpan.FromMilliseconds(milliseconds).ToString(@"mm\:ss\.f");

    byte Team(int player) => _Battle.Players.Players[player].Team;

    string Name(int player) => _Battle.Players.Players[player].Nickname;

    void Say(string line) => _Output.WriteLine($"{Time(Now)}  {line}");
}

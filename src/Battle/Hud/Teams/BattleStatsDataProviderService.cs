using System.Runtime.InteropServices;
using Quill.Protocol;
using Quill.Protocol.Configs;
using Vantor.Drawing;
using Zeph.Core;
using Zeph.Detection;
using Zeph.Devices;
using Zeph.Hud.Desk;
using Zeph.Hud.Widgets;
using Zeph.Lifecycle;
using Zeph.Match;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.UI;

namespace Zeph.Hud.Teams;

/// <summary>Feeds the top of the screen with the battle's ships and its time, and sets the countdown going.</summary>
public sealed class BattleStatsDataProviderService : HudService
{
    [Dependency] readonly BattleStatsPanelView _View = null!;
    [Dependency] readonly TimerStartMatch _TimerStartMatch = null!;
    [Dependency] readonly TimeSynchronizationService _TimeSynchronizationService = null!;
    [Dependency] readonly GameStateService _GameStateService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly TeamService _TeamService = null!;
    [Dependency] readonly DamageStatisticsService _DamageStatistics = null!;
    [Dependency] readonly InputService _InputService = null!;
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly TimeConfig _TimeConfig = null!;

    readonly List<(BattleShip Ship, TeamStrip.Berth Berth, TeamBoard.Line Line)> _Ships = [];
    readonly List<(float Bearing, Side Side)> _Contacts = [];

    protected override void OnLoad()
    {
        Listen<SpawnSignal>(OnSpawn);
        _TimerStartMatch.Init();
    }

    protected override void OnUnload() => _TimerStartMatch.Dispose();

    protected override void Update()
    {
        ShowTime();
        ShowShips();
        ShowCompass();
    }

    void OnSpawn(SpawnSignal spawn)
    {
        if (spawn.PawnTypeData.PawnType is not PawnType.Ship)
            return;
        var side = _TeamService.SideOf(spawn.ShortPlayerId, _PlayerIdsService.LocalShortPlayerId);
        var ship = new BattleShip(spawn.GameId, spawn.Entity, side, spawn.ItemId, _PlayerConfigs.Players[spawn.ShortPlayerId]);
        _Ships.Add((ship, _View.Teams.Add(GameIcons.OfItem(ship.ItemId), ship.Side), _View.Board.Add(ship)));
    }

    void ShowTime()
    {
        if (_GameStateService.StartGameTimeStamp is not { } start)
            return;
        int elapsedMilliseconds = Math.Max(Maths.TicksBetween(start, _TimeSynchronizationService.CurrentServerTimestamp), 0);
        _View.Teams.ShowTime(_TimeConfig.GameTime - elapsedMilliseconds / 1000f);
    }

    void ShowShips()
    {
        bool showsBoard = _InputService.InputControls.Map[BattleActions.Teams].IsDown;
        _View.Board.Shown(showsBoard);
        int allies = 0, enemies = 0;
        foreach (var (ship, berth, line) in _Ships)
        {
            float hull = HullOf(ship);
            berth.ShowHull(hull);
            if (hull > 0 && ship.Side is Side.Enemy)
                enemies++;
            else if (hull > 0)
                allies++;

            byte player = ship.GameId.GetShortPlayerId();
            if (showsBoard)
                line.Show(hull, _DamageStatistics.GetKills(PawnType.Ship, player), (int)_DamageStatistics.GetPlayerTotalDamage(player));
        }

        _View.Teams.ShowAfloat(allies, enemies);
    }

    /// <summary>Above 0 for as long as the ship is afloat: the room decides when she sinks, whatever damage is still unconfirmed.</summary>
    float HullOf(BattleShip ship)
    {
        if (World.Has<DeadTag>(ship.Entity) || !World.TryGet(ship.Entity, out HealthData health))
            return 0;
        return health.MaxHealth > 0 ? Math.Max(health.RawHealth / health.MaxHealth, float.Epsilon) : 1;
    }

    /// <summary>
    /// The compass follows the view. It marks the allies, the enemies in sight, and where the bow of the followed ship points; while the
    /// player commands another unit, it marks the ship herself.
    /// </summary>
    void ShowCompass()
    {
        if (Camera.Main is not { Transform: var eye })
            return;
        _Contacts.Clear();
        float? bow = null;
        foreach (var (ship, _, _) in _Ships)
        {
            if (World.Has<DeadTag>(ship.Entity) || !World.TryGet(ship.Entity, out TransformViewData pose))
                continue;
            if (World.Has<CameraTargetTag>(ship.Entity))
                bow = BearingOf(pose.Rotation.Forward());
            else if (ship.Side is not Side.Enemy || World.Has<LocalVisibleTag>(ship.Entity))
                _Contacts.Add((BearingOf(pose.Position - eye.Position), ship.Side));
        }

        _View.Compass.Heading = BearingOf(eye.Forward);
        _View.Compass.ShowContacts(CollectionsMarshal.AsSpan(_Contacts), bow);
    }

    /// <summary>North is up on the chart, which each side sees with its own start at the bottom.</summary>
    float BearingOf(Vector3 direction) =>
        (_TeamService.InFirstTeam(_PlayerIdsService.LocalShortPlayerId) ? direction : -direction).Heading();
}

/*
 * Tests how the course of a battle decides the screen, the countdown and the unit under control.
 * Tests drive the stage by entering game states and firing signals on its bus, then read the
 * UIPanelService or the signals collected by Heard. Spawn and Kill keep the world, the health
 * service and the nested Room in step, so that the services see a unit as they would in a battle.
 * Time passes just while the App is stepped, which makes the delays before control moves on exact
 * enough to test from both sides.
 */
using Quill.Protocol;
using Quill.Protocol.Snapshots;
using Quill.Referee.Pawns;
using Vantor.Interface;
using Zeph.Air;
using Zeph.CameraControl;
using Zeph.Contexts;
using Zeph.Core;
using Zeph.Hud;
using Zeph.Items;
using Zeph.Lifecycle;
using Zeph.Match;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.Rendering.Cameras;
using Zeph.Signals;
using Zeph.Tests.CameraControl;
using Zeph.UI;

namespace Zeph.Tests.Match;

public sealed class MatchStateTests : StageTest
{
    /// <summary>
    /// One object answers for pawns, spawns and squadrons, so the three services registered below
    /// cannot disagree. Field initializers run before the constructor body, so it exists when the
    /// stage is opened.
    /// </summary>
    readonly Room _Room = new();

    public MatchStateTests() => Stage = Open(register: container => container
        .RegisterInstance<IPawnService>(_Room).RegisterInstance<PawnSpawnService>(_Room).RegisterInstance<ISquadronInfoService>(_Room)
        .RegisterInstance(new GameStartParameters()));

    UIPanelService Screens => Stage.Get<UIPanelService>();

    [Fact]
    public void The_countdown_runs_in_preparation_and_the_start_is_announced_once()
    {
        var time = Stage.Load<TimeSynchronizationService>();
        // The start time below is given as server time, so the service must have a clock before it
        // is read.
        time.ShareClock(Clock.Current.TickCount);
        var timer = Stage.Get<TimerStartMatch>();
        timer.Init();
        var starts = Heard<StartMatchSignal>();
        Stage.Enter(GameState.WaitingForPlayers);
        Assert.Equal("Waiting for the other players", timer.Heading.Value);

        // The start is 65.5 seconds away and the display rounds up to whole seconds, hence 01:06.
        Stage.Enter(GameState.Preparation, time.CurrentServerTimestamp + 65_500);
        // The same state arrives again with a start of 0. It must not wipe out the time already
        // known, as the text below shows.
        Stage.Enter(GameState.Preparation, start: 0);
        Assert.False(timer.Heading.Object.Active);
        // Until this signal the heading stays hidden, even though the countdown is already known.
        Stage.Bus.FireSignal(new CameraCutStartSignal());
        App.Step();
        Assert.Equal(("The battle begins in", "01:06", 0), (timer.Heading.Value, timer.TimeText.Value, starts.Count));
        Assert.True(timer.Heading.Object.Active);
        Assert.True(Screens.IsCurrentState<StartMatchUIState>());

        Stage.Enter(GameState.InProgress);
        Assert.False(timer.Heading.Object.Active);
        Stage.Enter(GameState.Finished);
        Assert.Equal("", timer.TimeText.Value);
        // Neither the repeated preparation nor the end of the battle adds a second announcement.
        Assert.Equal([new StartMatchSignal(IsNow: true)], starts);
    }

    [Fact]
    public void A_player_who_comes_back_to_a_battle_hears_no_second_start()
    {
        Stage.Get<TimerStartMatch>().Init();
        var starts = Heard<StartMatchSignal>();
        // No preparation came before this state, so the battle was already running and the signal
        // says that it does not start now.
        Stage.Enter(GameState.InProgress);
        Assert.Equal([new StartMatchSignal(IsNow: false)], starts);
    }

    [Theory]
    [InlineData(PawnType.Satellite, false, typeof(ShipUIState))]
    [InlineData(PawnType.Airplane, false, typeof(HelicopterUIState))]
    [InlineData(PawnType.Airplane, true, typeof(KamikazeUIState))]
    [InlineData(PawnType.Helicopter, true, typeof(HelicopterLandingUIState))]
    [InlineData(PawnType.Landing, false, typeof(LandingUIState))]
    public void The_screen_follows_the_controlled_unit_and_shared_panels_do_not_flicker(PawnType type, bool fliesAlone, Type screen)
    {
        var unit = Spawn(type);
        // A helicopter flies alone when it has a landing task, an airplane when it is on its last
        // flight; each is marked by its own component.
        if (fliesAlone && type is PawnType.Helicopter)
            Stage.World.Add<OnLandingTask>(unit.Entity);
        else if (fliesAlone)
            Stage.World.Add<KamikazeTag>(unit.Entity);
        Stage.Enter(GameState.InProgress);
        // The panels get time to fade in fully. After the switch there is one step only, so a
        // marker panel that was hidden and shown again would not yet be back at an alpha of 1.
        App.RunFor(1);
        Stage.Bus.FireSignal(new LocalPlayerControlChangedSignal(unit.GameId, unit.Entity));
        App.Step();
        Assert.IsType(screen, Screens.CurrentState);
        Assert.Equal(1, App.Stage.Find<MarkerPanel>()!.Object.Get<CanvasGroup>()!.Alpha);
    }

    [Fact]
    public void A_landing_helicopter_and_a_drone_on_its_last_flight_have_screens_of_their_own_until_the_end()
    {
        Stage.Bus.FireSignal(new WatchedHelicopterLandingSignal(FliesAlone: true));
        Assert.True(Screens.IsCurrentState<HelicopterLandingUIState>());
        Stage.Bus.FireSignal(new WatchedHelicopterLandingSignal(FliesAlone: false));
        Assert.True(Screens.IsCurrentState<HelicopterUIState>());
        Stage.Bus.FireSignal(new LocalPlayerKamikazeSignal());
        Assert.True(Screens.IsCurrentState<KamikazeUIState>());
        // The last flight's screen was entered from the helicopter's, so going back leads there.
        Screens.BackToPreviousState();
        Assert.True(Screens.IsCurrentState<HelicopterUIState>());

        Stage.Bus.FireSignal(new GameEndSignal());
        // After the end of the game the same signal that switched the screen above has no effect.
        Stage.Bus.FireSignal(new LocalPlayerKamikazeSignal());
        Assert.True(Screens.IsCurrentState<HelicopterUIState>());
    }

    [Fact]
    public void The_history_is_cut_at_a_screen_that_returns_and_a_callback_may_remove_itself()
    {
        int calls = 0;
        // The callback needs its own key to remove itself. It reads the variable when it runs, at
        // the first switch to the ship's screen, and by then the key has been assigned.
        object key = null!;
        key = Screens.AddCallbackToState<ShipUIState>(UIPanelService.CallbackType.Enter, () =>
        {
            calls++;
            Screens.RemoveCallbackToState(key);
        });
        Screens.SwitchToState<PrepareUIState>(true);
        Screens.SwitchToState<ShipUIState>(true);
        Screens.SwitchToState<DeadUIState>(true);
        // The ship's screen is already in the history, so what came after it is dropped:
        // preparation and ship remain. Going back once leads to preparation, and a second time
        // changes nothing; an uncut history would end at the ship's screen.
        Screens.SwitchToState<ShipUIState>(true);
        Screens.BackToPreviousState();
        Screens.BackToPreviousState();
        // An unknown state is logged as an error and leaves the current screen as it is.
        Screens.SwitchToState<UIState>(true);
        Assert.True(Screens.IsCurrentState<PrepareUIState>());
        // The ship's screen was entered twice, but the callback was gone after the first time.
        Assert.Equal(1, calls);
        Assert.Equal(["Dont have UI state Zeph.UI.UIState"], Logged.Errors);
    }

    [Fact]
    public void Control_passes_to_the_best_unit_left_and_the_last_death_leads_to_watching()
    {
        var ship = Spawn(PawnType.Ship);
        var helicopter = Spawn(PawnType.Helicopter);
        var escort = Spawn(PawnType.Satellite);
        var (requests, losses) = (Heard<ChangeControlIntentionSignal>(), Heard<PlayerLoseSignal>());
        Kill(ship, controlled: true);
        // Control passes on about 2.5 seconds after the loss, so nothing is asked for at 2.4 and
        // the request is due by 2.6.
        App.RunFor(2.4);
        Assert.Empty(requests);
        App.RunFor(0.2);
        // This unit was not under control, so its death must not lead to another request.
        Kill(helicopter, controlled: false);
        App.RunFor(3);
        // The escort is chosen although the helicopter was spawned before it and was still alive
        // when the request fell due.
        Assert.Equal(escort.GameId, Assert.Single(requests).GameIdToControl);
        Assert.Single(losses);

        Kill(escort, controlled: true);
        Assert.True(Screens.IsCurrentState<DeadUIState>());
        // The screen for the dead gives way to watching after a pause, which has passed by 5.6
        // seconds.
        App.RunFor(5.6);
        Assert.True(Screens.IsCurrentState<ObserverUIState>());
        Follow(Unit());
        Assert.Equal(CameraMode.Overview, Stage.Arm.Mode);
    }

    [Fact]
    public void Troops_that_fight_come_before_the_transports_that_brought_them()
    {
        var ship = Spawn(PawnType.Ship);
        var transport = Spawn(PawnType.Helicopter);
        var troops = Spawn(PawnType.Landing);
        // The landing task is what ranks the transport behind the troops, though it was spawned
        // first.
        Stage.World.Add<OnLandingTask>(transport.Entity);
        var requests = Heard<ChangeControlIntentionSignal>();
        Kill(ship, controlled: true);
        App.RunFor(2.6);
        Assert.Equal(troops.GameId, Assert.Single(requests).GameIdToControl);
    }

    [Theory]
    [InlineData(0.6, false)]
    [InlineData(2.4, false)]
    [InlineData(2.4, true)] // The chosen unit never comes.
    public void A_unit_chosen_before_control_has_passed_on_is_kept(double secondsAfterLoss, bool inVain)
    {
        var ship = Spawn(PawnType.Ship);
        var escort = Spawn(PawnType.Satellite);
        var helicopter = Spawn(PawnType.Helicopter);
        var requests = Heard<ChangeControlIntentionSignal>();
        Follow(ship);
        Kill(ship, controlled: true);
        App.RunFor(secondsAfterLoss);
        // No unit has the id 99, so in that case the camera never arrives. In the case of 2.4
        // seconds the delay of 0.3 ends after the 2.5 at which control would pass on, so the
        // choice itself has to hold the request back, not the arrival.
        Stage.Bus.FireSignal(new ChangeCameraTargetIntentionSignal(inVain ? 99 : helicopter.GameId, Delay: 0.3f, MaxLifetime: 1));
        // Stands in for the game, which hands over control when the camera has reached its target.
        Stage.Bus.Subscribe<ChangeCameraTargetFinishSignal>(
            arrival => Stage.Bus.FireSignal(new LocalPlayerControlChangedSignal(arrival.GameIdToControl, arrival.Target)), this);
        App.RunFor(4);
        // A choice that is reached leaves no request; one made in vain lets control fall to the
        // escort.
        Assert.Equal(inVain ? [escort.GameId] : [], requests.Select(request => request.GameIdToControl));
    }

    [Fact]
    public void Control_passes_at_once_to_a_living_wingman_and_after_the_last_one_to_the_ship()
    {
        var ship = Spawn(PawnType.Ship);
        UnitCameraTargetView[] planes = [Spawn(PawnType.Airplane), Spawn(PawnType.Airplane), Spawn(PawnType.Airplane)];
        var squadron = Stage.World.Create(new GameEntityId { Id = Room.Squadron });
        Stage.World.Add<SquadronTag>(squadron);
        var members = Stage.World.AddBuffer<SquadronParticipantElement>(squadron);
        foreach (var plane in planes)
            members.Add(new SquadronParticipantElement { Entity = plane.Entity });
        var requests = Heard<ChangeControlIntentionSignal>();

        // The dead plane stays among the squadron's participants, so the choice of a wingman must
        // pass over it and take the third.
        Kill(planes[1], controlled: false);
        Kill(planes[0], controlled: true);
        App.RunFor(0.6);
        Assert.Equal(new ChangeControlIntentionSignal(planes[2].GameId, 0.3f, 1), Assert.Single(requests));

        Kill(planes[2], controlled: true);
        // With no wingman left the usual wait of about 2.5 seconds applies again, and the ship
        // follows.
        App.RunFor(2.4);
        Assert.Single(requests);
        App.RunFor(0.2);
        Assert.Equal(ship.GameId, requests[1].GameIdToControl);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Watching_does_not_begin_after_the_battle(bool left)
    {
        var observing = Heard<EnableObserverPanelSignal>();
        Kill(Spawn(PawnType.Ship), controlled: true);
        if (left)
            Stage.Bus.FireSignal(new WorldDisposeSignal());
        else
            Stage.Bus.FireSignal(new GameEndSignal());
        // Longer than the 5.6 seconds after which watching has begun in a battle that goes on.
        App.RunFor(6);
        Assert.Empty(observing);
        Assert.True(Screens.IsCurrentState<DeadUIState>());
    }

    [Fact]
    public void The_room_can_only_worsen_a_players_state_and_a_spawn_restores_it()
    {
        var players = Stage.Get<PlayersGameStatesService>();
        var updates = Heard<PlayerGameStateUpdateSignal>();
        // The pairs are (lose, canPlay). The first changes nothing, the second reports the loss,
        // the third would take it back and is ignored, and the fourth reports that the player can
        // no longer play.
        foreach (var (lose, canPlay) in new[] { (false, true), (true, true), (false, true), (true, false) })
            players.ReceiveSnapshotDataUpdate([new() { ShortPlayerId = 3, Lose = lose, CanPlay = canPlay }, new()], 0);
        Stage.Bus.FireSignal(new SpawnSignal(default, 3, 0, 9, "", default));
        // The second entry of each snapshot keeps its default values; it causes no update and does
        // not stop the local player from playing.
        Assert.Equal([new(3, true, true), new(3, true, false), new(3, false, true)], updates);
        Assert.True(Stage.Get<IPlayerGameState>() is { LocalCanPlay: true, LocalLose: false });
    }

    UnitCameraTargetView Spawn(PawnType type)
    {
        var unit = Unit(type: type);
        // The room must know the pawn, and its health must be reported, before the spawn is
        // announced, since listeners may look up both at once.
        _Room.Pawns[unit.GameId] = type;
        if (type is PawnType.Ship)
            Stage.World.Add<MainPawnTag>(unit.Entity);
        Stage.World.Add(unit.Entity, new HealthData { RawHealth = 10 });
        Report(unit, health: 10);
        Stage.Bus.FireSignal(new SpawnSignal(new PawnTypeData(type, default), 0, 0, unit.GameId, "", unit.Entity));
        return unit;
    }

    void Kill(UnitCameraTargetView unit, bool controlled)
    {
        // The tag has to be there before the death is announced, because it tells a controlled
        // unit from any other. The unit stays in the room's list of pawns.
        if (controlled)
            Stage.World.Add<LocalPlayerControlTag>(unit.Entity);
        Report(unit, health: 0);
        Stage.World.Add<DeadTag>(unit.Entity);
        Stage.Bus.FireSignal(new DeadSignal(unit.Entity, 0, 0, unit.GameId));
    }

    void Report(UnitCameraTargetView unit, float health) =>
        Stage.Get<HealthService>().ReceiveSnapshotDataUpdate(
            [new() { GameEntityID = unit.GameId, HealthAmount = health, MaxHealthAmount = 10 }], 0);

    /// <summary>All of its pawns are the local player's, and all are spawned. Its airplanes form one squadron.</summary>
    sealed class Room : PawnSpawnService, IPawnService, ISquadronInfoService
    {
        public const uint Squadron = 70;

        public Dictionary<uint, PawnType> Pawns { get; } = [];
        public IReadOnlyDictionary<uint, byte> AllPawns => Pawns.ToDictionary(pawn => pawn.Key, _ => (byte)0);

        public override bool IsSpawned(uint gameId) => true;
        public bool IsPawn(uint gameId) => Pawns.ContainsKey(gameId);
        /// <summary>
        /// The lookup throws for an id that was not added by Spawn; IsPawn can be asked about any
        /// id.
        /// </summary>
        public bool IsShip(uint gameId) => Pawns[gameId] is PawnType.Ship;
        public byte GetPawnOwner(uint gameId) => 0;
        public PawnType GetPawnType(uint gameId) => Pawns[gameId];
        public string GetPawnItemId(uint gameId) => "";
        public IReadOnlyList<uint> GetPlayerPawns(byte shortPlayerId) => [.. Pawns.Keys];

        public bool IsSquadron(uint gameId) => gameId == Squadron;
        public bool IsSquadronMember(uint pawnGameId) => Pawns[pawnGameId] is PawnType.Airplane;
        public uint GetSquadronGameId(uint pawnGameId) => Squadron;
        public uint GetSquadronLauncherGameId(uint pawnGameId) => Squadron;
        public byte GetSquadronOwner(uint squadronGameId) => 0;
        public IReadOnlyList<uint> GetSquadronsForLauncher(uint launcherGameId) => [Squadron];
        public IReadOnlyList<uint> GetSquadronParticipants(uint squadronGameId) => [.. Pawns.Keys.Where(IsSquadronMember)];
    }
}

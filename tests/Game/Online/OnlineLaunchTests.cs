using Zeph.Air;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Models;
using Zeph.Models.Shapes;
using Zeph.Presentation.Aircraft;
using Zeph.Presentation.Animators;
using Zeph.Weapons;

namespace Zeph.Tests.Online;

/// <summary>A carrier and a landing ship, each in its own game, whose players see what the other launches.</summary>
public sealed class OnlineLaunchTests : IDisposable
{
    const byte Carrier = 0, Lander = 1;
    const float Near = 2.5f;

    readonly OnlineDuel _Duel = new(OnlineDuel.Offshore("caldreth", 60, 140), OnlineDuel.Offshore("farrowmar", 0, 48));
    readonly OnlinePlayer _Carrier, _Lander;

    public OnlineLaunchTests() => (_Carrier, _Lander) = (_Duel.CaptainOf(Carrier), _Duel.CaptainOf(Lander));

    public void Dispose() => _Duel.Dispose();

    [Fact]
    public void Airplanes_leave_their_deck_and_fall_and_a_ramp_opens_for_others_as_for_their_own_player()
    {
        var logs = _Duel.Players.ToDictionary(player => player, _ => new FlightLog());
        foreach (var (player, log) in logs)
        {
            player.Do(() => player.Fought += log.Note);
            player.Await("the airplanes stood on deck", () => Parked() == 3);
            Assert.False(player.Ask(IsRampOpen));
        }

        OnlineArmsTests.Launch<PawnLauncher, AirplaneTag>(_Carrier);
        OnlineArmsTests.Launch<StraightLandingTag, LandingVehicleTag>(_Lander);
        foreach (var player in _Duel.Players)
        {
            player.Await("the deck was empty", () => Parked() == 0);
            player.Await("the ramp had been open", () => logs[player].HasSeenOpenRamp);
            player.Await("the ramp was shut again", () => logs[player].CraftLeftBehind is not null);
            Assert.Equal(0, logs[player].CraftLeftBehind);
            player.Await("all were in the air", () => logs[player].Starts.Count == 3 && !OnlinePlayer.World.Any<TakeOffData>());
        }

        Assert.Equal(_Carrier.Ask(Launchers), _Lander.Ask(Launchers));
        _Lander.Do(ShootDownAnAirplane);
        Array.ForEach(_Duel.Players, player => player.Await("it fell into the sea", () => logs[player].Splash is not null));

        var own = logs[_Carrier];
        var seen = logs[_Lander];
        Assert.All(own.Starts, start => Assert.InRange(Vector3.Distance(start.Value, seen.Starts[start.Key]), 0, Near));
        Assert.InRange(Vector3.Distance(own.Splash!.Value, seen.Splash!.Value), 0, Near);
        Assert.All(_Duel.Players, player => Assert.Empty(player.Errors));
    }

    /// <summary>What each launcher of the two ships has left, with a star if it is selected.</summary>
    static string Launchers()
    {
        var world = OnlinePlayer.World;
        return string.Join(' ', world.Each<PawnLauncher, GameEntityId>().ToList().OrderBy(launcher => world.Get<GameEntityId>(launcher).Id)
            .Select(launcher => world.Get<WeaponMagasinData>(launcher).CurrentMagasin + world.Get<AmmunitionData>(launcher).AmmunitionCount
                + (world.IsEnabled<SelectedWeaponTag>(launcher) ? "*" : "")));
    }

    static int Parked() => App.Current.Stage.FindAll<LauncherAirplaneView>()
        .SelectMany(deck => deck.Object.FindAll<ModelView>(Scope.Descendants))
        .Count(airplane => airplane.Object.Name == nameof(UnitForm.Fighter));

    static bool IsRampOpen() =>
        App.Current.Stage.FindAll<ControlSurfaces>().Any(surfaces => surfaces.Animator.GetBool(StraightLandingAnimationView.Landing));

    static void ShootDownAnAirplane()
    {
        var world = OnlinePlayer.World;
        RoomDamage.Report(world.Get<GameEntityId>(world.MainPawnOf(Lander)).Id, world.Get<GameEntityId>(world.First<AirplaneTag>()).Id);
    }

    /// <summary>Records where one player has seen the airplanes, and how the ramp has moved.</summary>
    sealed class FlightLog
    {
        Vector3 _LastFalling;
        bool _WasRampOpen;

        /// <summary>By game id: where it first came in sight.</summary>
        public Dictionary<uint, Vector3> Starts { get; } = [];

        /// <summary>Where the airplane that was shot down met the sea.</summary>
        public Vector3? Splash { get; private set; }

        public bool HasSeenOpenRamp { get; private set; }

        /// <summary>The number of craft that were still on the ramp when it was shut; null until then.</summary>
        public int? CraftLeftBehind { get; private set; }

        public void Note()
        {
            var world = OnlinePlayer.World;
            HasSeenOpenRamp |= IsRampOpen();
            bool isRampOpen = world.Get<StraightLandingSectorData>(world.First<StraightLandingSectorData>()).IsLandingPossible;
            if (_WasRampOpen && !isRampOpen && world.Any<LandingVehicleTag>())
                CraftLeftBehind ??= world.Count<LandingProcessData>();
            _WasRampOpen = isRampOpen;
            foreach (var airplane in world.Each<AirplaneTag>())
            {
                var place = world.PositionOf(airplane);
                if (world.Has<DeadTag>(airplane))
                    NoteFall(place);
                bool isBelowDeck = world.IsEnabled<TakeOffData>(airplane) && !world.Get<TakeOffData>(airplane).SetOnStart;
                if (!isBelowDeck && world.TryGet(airplane, out GameEntityId id))
                    Starts.TryAdd(id.Id, place);
            }
        }

        /// <summary>On a busy machine an airplane falls several metres in one frame, and meets the sea on the way.</summary>
        void NoteFall(Vector3 place)
        {
            if (place.Y < 0)
                Splash ??= Vector3.Lerp(_LastFalling, place, _LastFalling.Y / (_LastFalling.Y - place.Y));
            _LastFalling = place;
        }
    }
}

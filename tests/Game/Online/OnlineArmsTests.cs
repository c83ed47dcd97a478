using Quill.Protocol.Configs;
using Quill.Referee.Damage;
using Quill.Referee.Landing;
using TamberLib.Remote.Matchmaking;
using Vantor.Controls;
using Vantor.Entities;
using Zeph.Abilities;
using Zeph.Abilities.Kinds;
using Zeph.Air;
using Zeph.Core;
using Zeph.Core.Lookup;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Lifecycle;
using Zeph.Projectiles;
using Zeph.Rendering.Cameras;
using Zeph.Weapons;
using static Zeph.Tests.Online.OnlinePlayer;

namespace Zeph.Tests.Online;

/// <summary>
/// A landing ship and a frigate, each in its own game. Each player must see what the other does, and the room must agree.
/// </summary>
public sealed class OnlineArmsTests : IDisposable
{
    const byte Lander = 0, Frigate = 1;
    const float Near = 3;

    readonly OnlineDuel _Duel = new(
        OnlineDuel.Offshore("farrowmar", 0, 48), OnlineDuel.Offshore("perrenax", 22, 98) with { Refit = GiveSmoke });

    readonly OnlinePlayer _Lander, _Frigate;

    public OnlineArmsTests() => (_Lander, _Frigate) = (_Duel.CaptainOf(Lander), _Duel.CaptainOf(Frigate));

    public void Dispose() => _Duel.Dispose();

    [Fact]
    public void Smoke_a_mine_a_helicopter_and_a_landing_are_the_same_for_all_and_a_fire_outlasts_the_game_that_lit_it()
    {
        _Frigate.Await("the smoke was ready", IsSmokeReady);
        _Frigate.Do(() => App.Current.Input[Key.Q].Press());
        AwaitSameFor<Smoke>("smoke");
        _Frigate.Do(() => App.Current.Input[Key.Q].Release());

        float health = HealthInRoom();
        _Frigate.Do(() => OnlinePlayer.World.LayMine(Frigate, Ship(Lander)));
        _Lander.Await("the mine was seen", () => OnlinePlayer.World.Any<NavalMineProjectileTag>());
        _Frigate.Await("it went off", () => HealthInRoom() < health);
        Array.ForEach(_Duel.Players, player => player.Await("the room's health was shown", () => Math.Abs(HealthHere() - HealthInRoom()) < 1));

        Launch<PawnLauncher, HelicopterMovementData>(_Frigate);
        AwaitSameFor<HelicopterMovementData>("helicopter");
        Launch<StraightLandingTag, LandingVehicleTag>(_Lander);
        AwaitSameFor<LandingVehicleTag>("landing craft");
        _Frigate.Await("the troops were seen to set up", () => OnlinePlayer.World.Any<LandingReady>());
        Assert.All(_Duel.Players, player => Assert.Equal(HeldInRoom(), player.Ask(HeldHere)));

        int smokes = _Frigate.Ask(SmokesLeft);
        _Frigate.Line.Loss = 1;
        _Lander.Await("the frigate was taken over", IsFrigateRunHere);
        Assert.Equal(smokes, _Lander.Ask(SmokesLeft));
        _Lander.Do(() => OnlinePlayer.World.LayMine(Frigate, Ship(Frigate)));
        _Lander.Await("the stand-in's mine was laid", () => OnlinePlayer.World.Any<NavalMineProjectileTag>());
        _Frigate.Line.Loss = 0;
        _Frigate.Await("its stand-in's mine was its own", () => OnlinePlayer.World.Count(Query.All<NavalMineProjectileTag, LocalTag>()) > 0);
        _Lander.Await("the frigate was handed back", () => !IsFrigateRunHere());

        _Frigate.Do(() => OnlineDuel.SetOnFire(by: Frigate, Lander, milliseconds: 120_000));
        _Lander.Await("the fire was seen", () => OnlinePlayer.World.Any<FireStatusEffectData>());
        _Frigate.Dispose();
        _Lander.Await("the frigate changed hands", IsFrigateRunHere);
        health = HealthInRoom();
        _Lander.Await("the fire burned on", () => HealthInRoom() < health);
        Assert.All(_Duel.Players, player => Assert.Empty(player.Errors));
    }

    static void GiveSmoke(EquippedShip ship) => ship.Equipment.EquipmentItems
        .First(item => ItemCatalogue.Shipped.Find(item.ItemData.ItemId) is AbilityItem).ItemData.ItemId = "ability_smoke_2";

    static Entity Ship(byte player) => OnlinePlayer.World.MainPawnOf(player);

    static bool IsFrigateRunHere() => OnlinePlayer.World.Has<LocalTag>(Ship(Frigate));

    static float HealthHere() => OnlinePlayer.World.Get<HealthData>(Ship(Lander)).HealthApproved;

    static uint[] HeldHere() =>
        [.. OnlinePlayer.World.GetEntitiesData<LandingPointData>().Select(point => (uint)point.SquadronId).Where(id => id != 0)];

    /// <summary>The place of the entity with the lowest id, if there is one.</summary>
    static Vector3? PlaceOf<T>() where T : IEntityData
    {
        var world = OnlinePlayer.World;
        return world.Each<T>().ToList().OrderBy(entity => world.TryGet(entity, out GameEntityId id) ? id.Id : 0)
            .Select(entity => (Vector3?)world.PositionOf(entity)).FirstOrDefault();
    }

    static int SmokesLeft() => OnlinePlayer.World.Get<AmmunitionData>(OnlinePlayer.World.First<SmokeAbility>()).AmmunitionCount;

    static bool IsSmokeReady()
    {
        var world = OnlinePlayer.World;
        return world.Get<AbilityStatusData>(world.First<SmokeAbility>()).Status == AbilityStatus.Ready;
    }

    /// <summary>Selects the launcher, looks at the beach, and holds the key until something has left the ship.</summary>
    internal static void Launch<TLauncher, TCraft>(OnlinePlayer player) where TLauncher : IEntityData where TCraft : IEntityData
    {
        byte own = player.Player;
        var group = player.Ask(() =>
        {
            var world = OnlinePlayer.World;
            var ship = Ship(own);
            var launcher = world.PartsOf(ship).First(part => world.Has<PawnLauncher>(part) && world.Has<TLauncher>(part));
            world.CreateSelectedSocketGroupEntity(world.Get<SocketGroupId>(world.OwnerOf(launcher)).Id, world.Get<GameEntityId>(ship).Id);
            LookAtZone(ship);
            return world.OwnerOf(launcher);
        });
        player.Await("the launcher was in hand", () => OnlinePlayer.World.IsEnabled<SelectedSocketGroupTag>(group));
        player.Do(() => App.Current.Input[Key.Space].Press());
        player.Await("something was launched", () => OnlinePlayer.World.Any<TCraft>());
        player.Do(() => App.Current.Input[Key.Space].Release());
    }

    internal static void LookAtZone(Entity from)
    {
        var way = OnlineDuel.Beach.Site.Position - OnlinePlayer.World.PositionOf(from);
        Get<IActiveCameraArm>().ActiveCameraArm!.ApplyCameraData(way.WithY(0).Normalized(), -8);
    }

    uint[] HeldInRoom() => _Duel.Servers.InRoom(room => room.Require<LandingService>().SnapshotData
        .Select(point => point.SquadronId ?? 0).Where(squadron => squadron != 0).ToArray());

    float HealthInRoom() => _Duel.Servers.InRoom(room =>
        room.Require<HealthService>().TryGetDamagableState(room.Require<PlayerConfigs>().Players[Lander].Ships[0], out var state)
            ? state.HealthAmount
            : 0);

    void AwaitSameFor<T>(string what) where T : IEntityData
    {
        _Lander.Await($"the {what} was there", () => PlaceOf<T>() is not null);
        _Frigate.Await($"the {what} was in the same place in both games",
            () => PlaceOf<T>() is { } here && _Lander.Ask(PlaceOf<T>) is { } there && Vector3.Distance(here, there) < Near);
    }
}

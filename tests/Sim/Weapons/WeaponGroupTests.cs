/*
 * Checks how a ship's weapon groups are selected, how a group sums up the state of its guns, and
 * what makes it inactive. Each test builds its own GunDeck, changes components or adds a selection
 * entity, steps the battle, and then reads the group entity, the tags on the guns or the signals
 * collected so far. Nothing is shared between tests, but within one the order matters: later
 * asserts build on the state that earlier steps left.
 */
using Quill.Protocol.Configs;
using Quill.Protocol.Snapshots;
using Quill.Referee.Pawns;
using Quill.Services;
using Vantor.Entities;
using Zeph.Lifecycle.Spawning;
using Zeph.Signals;

namespace Zeph.Tests.Weapons;

public sealed class WeaponGroupTests
{
    [Fact]
    public void One_group_is_selected_and_the_automatic_ones_stay_on()
    {
        using var deck = new GunDeck();
        var signals = deck.Battle.Listen<SelectSocketGroupSignal>();
        var rockets = deck.GroupWith<RocketLauncherTag>();
        var guard = deck.GroupWith<AutoFireWeaponTag>();
        deck.Select<RocketLauncherTag>();
        deck.Select<AutoFireWeaponTag>();

        // The automatic group is selected last, yet the rockets stay the deck's group and the only
        // one signalled; the automatic guns are merely added to the selected ones.
        Assert.Equal(rockets, deck.Group);
        Assert.Equal(rockets, Assert.Single(signals).SocketGroupEntity);
        Assert.Equal([.. deck.WeaponsOf(rockets), .. deck.WeaponsOf(guard)], Selected(deck));

        // Id 40 brings no guns of its own: the rockets lose their tag, the automatic guns keep
        // theirs, and the ship's focusing layers fall back to None.
        deck.World.CreateSelectedSocketGroupEntity(groupId: 40, deck.Battle.IdOf(deck.Ship));
        deck.Battle.Step();
        Assert.Equal(deck.WeaponsOf(guard), Selected(deck));
        Assert.Equal(FocusLayerType.None, deck.World.Get<FocusingData>(deck.Ship).FocusingTargetLayers);
    }

    [Fact]
    public void Choices_made_before_the_match_do_not_pile_up_and_the_latest_counts()
    {
        using var deck = new GunDeck();
        deck.Enter(GameState.Preparation);
        // Nine choices name only the ids 0, 1 and 2, so three entities may remain, not nine. The
        // list ends with 1, which must be the group once the match is in progress.
        foreach (int id in (int[])[0, 1, 2, 0, 2, 1, 2, 0, 1])
        {
            deck.World.CreateSelectedSocketGroupEntity(id, deck.Battle.IdOf(deck.Ship));
            deck.Battle.Step();
        }

        Assert.Equal(3, deck.World.Count<TargetGameEntityId>());
        Assert.True(deck.Group.IsNull);

        deck.Enter(GameState.InProgress);
        deck.Battle.Step();
        Assert.Equal(deck.World.GroupOf(deck.Ship, 1), deck.Group);
    }

    [Fact]
    public void A_group_shows_the_state_of_the_guns_that_bear_and_of_all_while_none_does()
    {
        using var deck = new GunDeck();
        deck.Run(2);
        deck.Trigger = true;
        deck.RunUntil(() => deck.Shots.Count == 1);
        // Released right after the first shot, so that a loaded round is left for the sums below.
        deck.Trigger = false;
        deck.Run(0.5f);

        // One round of two is left, and half of the pause after the other.
        var shown = deck.World.Get<WeaponGroupStatusData>(deck.Group);
        // The loaded round counts 1 and the half-finished pause 0.5, so the value is (1 + 0.5) / 2
        // = 0.75.
        Assert.Equal(WeaponStatus.Ready, shown.Status);
        Assert.Equal(0.75f, shown.CurrentValueNormalized, tolerance: 0.02f);
        Assert.Equal((1, 1), (Sum().AimedCount, Sum().CurrentMagasin));

        // Now no gun bears, so the sum goes over all of them: the aimed count falls to 0 while the
        // rounds rise from 1 to 2.
        deck.LookAt(GunDeck.At(90, 100));
        deck.Battle.Step();
        Assert.Equal(WeaponStatus.Aiming, deck.Status);
        Assert.Equal((0, 2), (Sum().AimedCount, Sum().CurrentMagasin));

        deck.Sight(GunDeck.At(90, 300));
        deck.Battle.Step();
        Assert.Equal(WeaponStatus.OutOfRange, deck.Status);

        WeaponGroupData Sum() => deck.World.Get<WeaponGroupData>(deck.Group);
    }

    [Theory]
    [InlineData("weapon_cannon_m_tolvar", WeaponStatus.Inactive)]
    [InlineData("weapon_pawn_missile_tarsel", WeaponStatus.Inactive)]
    [InlineData("weapon_torpedo_m_eelis", WeaponStatus.NoTarget)]
    public void Only_weapons_made_for_it_stay_available_under_water(string weapon, WeaponStatus dived)
    {
        using var deck = new GunDeck("undrelle", weapon);
        deck.World.Get<ShipDiveData>(deck.Ship).Dive = true;
        deck.Run(8);
        Assert.Equal(dived, deck.Status);

        deck.World.Get<ShipDiveData>(deck.Ship).Dive = false;
        // After surfacing the status only has to leave Inactive; which one follows is not checked.
        deck.RunUntil(() => deck.Status != WeaponStatus.Inactive);
    }

    [Fact]
    public void A_landing_vehicle_gets_its_weapons_and_their_crosshair_when_it_has_deployed()
    {
        using var deck = new GunDeck();
        deck.World.Add<LandingVehicleTag>(deck.Ship);
        deck.Run(2);
        Assert.Equal((WeaponStatus.Inactive, CrosshairType.Default), Shown());

        // A single step after LandingReady must change status and crosshair together, hence the
        // comparison as one tuple.
        deck.World.Add<LandingReady>(deck.Ship);
        deck.Battle.Step();
        Assert.Equal((WeaponStatus.Ready, CrosshairType.TurretBase), Shown());

        (WeaponStatus, CrosshairType) Shown() => (deck.Status, deck.World.Get<CrosshairTypeData>(deck.Group).Crosshair);
    }

    [Fact]
    public void A_launcher_whose_squadron_is_out_holds_its_reload_and_its_trigger_hands_over_a_living_member()
    {
        const uint Living = 22;
        // The squadrons have to name their launcher before the deck exists, so its id comes from
        // the ship's default loadout.
        uint launcher = DefaultLoadout.Of(ShipRoster.Require("caldreth"), shortPlayerId: 0).EquippedSockets[0].GameId;
        List<BaseSquadronInfo> squadrons =
        [
            new() { GameId = launcher, LauncherGameId = launcher, SquadronParticipants = [11, 12] },
            new() { GameId = launcher + 1, LauncherGameId = launcher, SquadronParticipants = [21, Living] },
        ];
        using var deck = new GunDeck("caldreth", register: battle =>
        {
            // The config goes in before the service is loaded, because Load builds the registry.
            battle.Add(new SquadronConfig { Squadrons = squadrons });
            battle.Add<ISquadronInfoService>(battle.Load(new Squadrons()));
        });
        var handovers = deck.Battle.Listen<ChangeControlIntentionSignal>();
        // Of the four participants only 22 is reported with health. It is the second member of the
        // second squadron, so taking simply the first squadron or the first member would fail.
        deck.Battle.Report(Living, health: 10);
        deck.World.Buffer<LaunchedVehicleData>(deck.Weapon).Add(new LaunchedVehicleData { Entity = deck.World.Create() });
        deck.Run(1);
        deck.Trigger = true;
        deck.Battle.Step();

        var timers = deck.World.Get<RechargingData>(deck.Weapon);
        // The recharge time still equals the whole cooldown after the run, so the reload has not
        // advanced while the vehicle is out.
        Assert.Equal(timers.RechargeCooldownTime, timers.RechargeTime);
        Assert.Equal(WeaponStatus.Active, deck.Status);
        Assert.Equal(Living, Assert.Single(handovers).GameIdToControl);
    }

    /// <summary>
    /// Keeps the order of ItemsOf, and the asserts compare lists, so the expected guns must be
    /// given in that order too.
    /// </summary>
    static List<Entity> Selected(GunDeck deck) => deck.Battle.ItemsOf(deck.Ship).FindAll(deck.World.IsEnabled<SelectedWeaponTag>);

    sealed class Squadrons : SquadronInfoService, ILoadableService
    {
        public void Load() => BuildRegistry();
    }
}

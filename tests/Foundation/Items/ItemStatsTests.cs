/*
 * Checks that the stat services of the game deliver what the shipped item files say, with the
 * types that callers ask for. The constructor wires the real services together in one container:
 * the item storage first, then the catalogue, the buffs and the controllers, since a service can
 * only be given what was registered before it. Tests mostly ask for a stat controller by item id,
 * optionally with a tier and buffs, and read single stats from it. Where possible the expected
 * value is taken from the item itself, so that balancing does not break the test.
 */
using Quill.Configs;
using Quill.Protocol;
using Quill.Services;
using TamberLib.Fleet.Inventory;
using VantorDI;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Items.Stats;
using Zeph.Profile.Inventory;

namespace Zeph.Tests.Items;

public sealed class ItemStatsTests
{
    readonly Container _Container = new();
    readonly StatsService _Catalogue;
    readonly BuffStatService _Buffs;
    readonly StatControllerService _Controllers;

    public ItemStatsTests()
    {
        // Start registers the storage under its own class; the outer call registers it again under
        // the interface.
        _Container.RegisterInstance<IConfigStorageStrategy>(Start(new ItemConfigStorage()));
        _Catalogue = Start(new StatsService());
        _Buffs = Start(new BuffStatService());
        _Controllers = Start(new StatControllerService());
        foreach (var type in new[] { StatItemType.Weapon, StatItemType.Ability, StatItemType.Pawn, StatItemType.SatelliteBuffs })
            _Catalogue.RegisterPathGenerator(new StatConfigPathGenerator(), type);
    }

    /// <summary>
    /// Comparing the two truths works in both directions: a weapon without stats fails, and so does
    /// any other kind of item that has them.
    /// </summary>
    [Fact]
    public void Every_pawn_weapon_and_ability_has_stats_and_nothing_else_has() => Assert.All(ItemCatalogue.Shipped.Items, item =>
        Assert.Equal(item is PawnItem or WeaponItem or AbilityItem, _Controllers.GetStatsController(item.Id) is not null));

    [Fact]
    public void Stats_come_from_the_item_file_with_the_types_that_spawning_asks_for()
    {
        const string Ship = "pawn_ship_destroyer_tarrick", Gun = "weapon_cannon_l_goram";
        var ship = _Controllers.GetStatsController(Ship)!;
        var gun = _Controllers.GetStatsController(Gun)!;

        var written = ItemCatalogue.Shipped.Get<WeaponItem>(Gun).Stats;
        Assert.Equal(PawnSubtype.Destroyer, ship.GetStatValue<PawnSubtype>(PawnStatId.PawnSubtype));
        Assert.Equal(
            ItemCatalogue.Shipped.Get<PawnItem>(Ship).Stats.BaseDetectionDistance,
            ship.GetStatValue<float>(DetectionStatId.BaseDetectionDistance));
        // Reads an int, a bool and a set of flags in turn, because a stat has to be available as
        // the exact type that is requested, not merely with the right value.
        Assert.Equal(written.MagasinSize, gun.GetStatValue<int>(WeaponStatId.MagasinSize));
        Assert.Equal(written.Volley, gun.GetStatValue<bool>(WeaponStatId.Volley));
        Assert.Equal(FocusLayerType.Abovewater | FocusLayerType.Ground, gun.GetStatValue<FocusLayerType>(WeaponStatId.FocusTargetLayers));
    }

    /// <remarks>A sight checks only layers, so a torpedo could lock on a gun ashore and just hit the beach.</remarks>
    [Fact]
    public void Every_target_in_a_weapons_sight_is_of_a_kind_that_the_weapon_is_made_for()
    {
        var units = ItemCatalogue.Shipped.All<PawnItem>().Select(unit => unit.Stats).ToArray();
        var aimed = ItemCatalogue.Shipped.All<WeaponItem>().Select(weapon => weapon.Stats).Where(weapon => !weapon.IsAutoAim);
        // A unit that shares a layer with the weapon must also share a target type with it.
        // Weapons that aim by themselves are left out.
        Assert.All(aimed, weapon => Assert.DoesNotContain(
            units, unit => (unit.FocusLayer & weapon.FocusTargetLayers) != 0 && (unit.FocusTargetType & weapon.FocusTargetType) == 0));
    }

    [Theory]
    [InlineData("weapon_cannon_m_tolvar", 0, "ProjectileDamage", 1.06f)]
    [InlineData("weapon_cannon_m_tolvar", 0, "MaxRange", 1)]
    [InlineData("pawn_helicopter_dranet_2", 2, "Health", 1.15f)]
    [InlineData("pawn_helicopter_dranet_2", 2, "DetectionMult", 1)]
    public void Ten_points_change_only_upgradable_stats_and_only_that_controller(string item, int tier, string stat, float factor)
    {
        float plain = _Controllers.GetStatsController(item, tier)!.GetStatValue<float>(stat);
        // A factor of 1.06 means that ten points add 6 percent; a factor of 1 marks a stat that
        // points must leave alone.
        Assert.Equal(plain * factor, _Controllers.GetStatsController(item, tier, [(stat, 10)])!.GetStatValue<float>(stat), 0.01);
        // Asks for a controller without points once more: the boosted one must not have changed
        // the stats that later controllers start from.
        Assert.Equal(plain, _Controllers.GetStatsController(item, tier)!.GetStatValue<float>(stat));
    }

    [Fact]
    public void A_level_raises_every_stat_of_its_tier()
    {
        var buffs = _Buffs.GetMergeableBuffsByLevel(InventoryItemSubtype.Drone, mergeTier: 1, level: 4);
        var stats = _Controllers.GetStatsController("pawn_drone_wespil_1", 1, buffs)!;

        Assert.Equal(4, stats.GetStatValue<int>(PawnStatId.Level));
        // This is a fixed number, so a change to the drone's health or to the buffs of its level
        // has to be carried over here. Level 0 yields no buffs at all.
        Assert.Equal(106, stats.GetStatValue<float>(PawnStatId.Health), 0.01);
        Assert.Empty(_Buffs.GetMergeableBuffsByLevel(InventoryItemSubtype.Drone, 1, 0));
    }

    [Fact]
    public void An_escorts_gift_grows_with_its_level()
    {
        var gift = Assert.Single(_Controllers.GetSatelliteBuffs("pawn_satellite_tendrick_2", 5));

        Assert.Equal(StatType.Speed, gift.GetStatValue<StatType>(SatelliteBuffStatId.StatType));
        Assert.Equal(0.07f, gift.GetStatValue<float>(SatelliteBuffStatId.ModificationValue), 1e-5);
        // An item that is no escort gives an empty list, so callers can loop over the result
        // without a check for null.
        Assert.Empty(_Controllers.GetSatelliteBuffs("pawn_drone_wespil_1", 5));
    }

    [Theory]
    [InlineData("pawn_fighter_varrin_3", "pawn_fighter_varrin")]
    [InlineData("pawn-launcher_pawn_fighter_varrin_3", "pawn-launcher_pawn_fighter_varrin")]
    [InlineData("landing-launcher_hel_pawn_landing_bolgard_2", "landing-launcher_hel_pawn_landing_bolgard")]
    [InlineData("consumable_smoke_1", "ability_smoke")]
    [InlineData("unknown", "unknown")]
    public void Tiers_and_their_launchers_share_a_main_id(string id, string mainId) => Assert.Equal(mainId, _Catalogue.GetMainItemId(id));

    [Fact]
    public void A_unit_knows_its_slots_and_its_bot()
    {
        var fitted = _Catalogue.GetPawnWeaponSlots("pawn_helicopter_dranet_3").Select(slot => slot.EquipItemModel);

        // The order counts too: the missile fills the first slot and the machine gun the second.
        Assert.Equal(["weapon_pawn_missile_tarsel", "weapon_pawn_machinegun_hornel"], fitted);
        Assert.Equal(BotType.Helicopter, _Catalogue.GetBotConfig("pawn_helicopter_dranet_3").BotType);
        Assert.Empty(_Catalogue.GetPawnWeaponSlots("pawn_ship_destroyer_tarrick"));
    }

    /// <summary>
    /// Injects first, because Load may already use the dependencies, and registers the service
    /// under the type T so that those started after it can receive it.
    /// </summary>
    T Start<T>(T service) where T : class, ILoadableService
    {
        _Container.Inject(service);
        _Container.RegisterInstance(service);
        service.Load();
        return service;
    }
}

using Quill.Protocol;
using TamberLib.Fleet.Equipment;
using TamberLib.Progress.Battles;
using Vantor.Interface;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Items.Stats;

namespace Zeph.UI;

/// <summary>The icons that represent things, in port and in battle.</summary>
public static class GameIcons
{
    /// <summary>The icon of a ship, a launched unit, a weapon, an ability or goods.</summary>
    public static string OfItem(string itemId) => OfGoods(itemId) ?? ItemCatalogue.Shipped.FindAnyTier(itemId) switch
    {
        AbilityItem ability => Of(ability.Stats.AbilityType),
        { } item => Of(item.Definition.ItemPreviewType),
        null => "help",
    };

    /// <summary>The icon by which a player tells their units apart. Troops ashore have that of what they do there.</summary>
    public static string OfUnit(string itemId) => ItemCatalogue.Shipped.FindAnyTier(itemId)?.Definition.ItemPreviewType switch
    {
        ItemSubtype.LandingArtillery => "main_gun",
        ItemSubtype.LandingRocket => "rocket",
        ItemSubtype.LandingAA => "aa_missile",
        ItemSubtype.LandingRepair => "repair",
        ItemSubtype.LandingRadio => "radar",
        _ => OfItem(itemId),
    };

    /// <summary>The icon of money, keys or tokens; null for any other item.</summary>
    public static string? OfGoods(string itemId) => itemId switch
    {
        "currency_soft" => "credits",
        "currency_hard" => "gold",
        "currency_upgrade" => "parts",
        "currency_upgradeboost" => "booster",
        "currency_battlepass" => "token",
        "currency_bust" => "boost",
        "currency_real" => "tag",
        "Currency_ChestToken" => "chest",
        "roulette_key_normal_1" => "key_compass",
        "roulette_key_normal_2" => "key_star",
        "roulette_key_premium" => "key_premium",
        "experience" => "xp",
        "token_battle_pass" => "pass",
        "token_battle_pass_elite" => "crown",
        "rotate_daily_shop" => "reload",
        _ when itemId.StartsWith("battle_pass_", StringComparison.Ordinal) => "pass_point",
        _ when itemId.StartsWith("roulette_key_normal", StringComparison.Ordinal) => "key",
        _ when itemId.StartsWith("currency_holiday_", StringComparison.Ordinal) => "event_coin" + itemId["currency_holiday".Length..],
        _ when itemId.StartsWith("currency_", StringComparison.Ordinal) => "event_coin",
        _ => null,
    };

    /// <summary>Gives an icon the shape and colour for an item.</summary>
    public static void ShowItem(this Icon icon, string itemId)
    {
        icon.IconName = OfItem(itemId);
        icon.Color = Palette.OfGood(OfItem(itemId)) ?? Palette.TextHi;
    }

    public static string Of(EquipmentSlotType slot) => slot switch
    {
        EquipmentSlotType.AntiAir => Of(ItemSubtype.AntiAirMissile),
        EquipmentSlotType.Drone => Of(ItemSubtype.PlaneDrone),
        EquipmentSlotType.Marine => Of(ItemSubtype.Landing),
        _ => Of(Enum.TryParse(slot.ToString().Replace("Pawn_", ""), out ItemSubtype kind) ? kind : ItemSubtype.None),
    };

    /// <summary>The icon of an item's stat, by its id.</summary>
    public static string OfStat(string statId) => statId switch
    {
        WeaponStatId.ProjectileDamage or PawnStatId.DamageMultiplier => "damage",
        WeaponStatId.RechargeRate => "reload",
        WeaponStatId.MaxRange => "range",
        WeaponStatId.MaxHorizontalDispersion => "accuracy",
        WeaponStatId.RotationSpeed => "turn",
        WeaponStatId.MagasinSize or WeaponStatId.AmmunitionCount => "ammo",
        WeaponStatId.ProjectileHealth => "shield",
        WeaponStatId.StatusEffectChance => "flooding",
        WeaponStatId.TargetLockTime => "locked_on",
        WeaponStatId.SquadronSize => "team",
        WeaponStatId.PenetrationChance or PawnStatId.RicochetChance => "armor",
        PawnStatId.Health => "health",
        PawnStatId.Speed => "speed",
        PawnStatId.Level => "upgrade",
        DetectionStatId.BaseDetectionDistance => "detected",
        DetectionStatId.DetectionMult => "radar",
        _ => "info",
    };

    public static string Of(StatType stat) => stat switch
    {
        StatType.Speed or StatType.Drag => "speed",
        StatType.Turn or StatType.Roll or StatType.RudderSpeed => "turn",
        StatType.EffectResistance => "shield",
        StatType.OutgoingDamage => "damage",
        StatType.IncomingDamage => "armor",
        StatType.Visibility => "hidden",
        _ => "health",
    };

    public static (string Icon, Color Color) Of(StatusEffectType effect) => effect switch
    {
        StatusEffectType.Fire => ("fire", Palette.Warn),
        StatusEffectType.Sink => ("flooding", Palette.Info),
        _ => ("marked", Palette.Enemy),
    };

    public static (string Icon, Color Color) Of(AchievementType achievement) => achievement switch
    {
        AchievementType.ShipKills => ("destroyed", Palette.Signal),
        AchievementType.ShipAssistKills => ("sinking", Palette.Signal),
        AchievementType.HelicopterKills => ("helicopter", Palette.TextHi),
        AchievementType.PlaneKills => ("plane", Palette.TextHi),
        AchievementType.LandingPawnKills => ("landing_craft", Palette.TextHi),
        AchievementType.Arsons => Of(StatusEffectType.Fire),
        AchievementType.WaterBreakthroughs => Of(StatusEffectType.Sink),
        _ => ("damage", Palette.TextHi),
    };

    public static string Of(AbilityType ability) => ability switch
    {
        AbilityType.Flare => "flares",
        AbilityType.InstantHeal => "repair",
        AbilityType.LongHeal => "repair_over_time",
        AbilityType.Smoke => "smoke",
        AbilityType.MineSpawner => "mine_layer",
        AbilityType.MarkTarget => "mark_target",
        AbilityType.GhostTrigger => "decoy",
        AbilityType.Brander => "fire_ship",
        AbilityType.FireRaiser => "flamethrower",
        _ => "boost",
    };

    public static string Of(ItemSubtype kind) => kind switch
    {
        ItemSubtype.Turret => "main_gun",
        ItemSubtype.Cannon => "heavy_gun",
        ItemSubtype.Mortar => "mortar",
        ItemSubtype.Torpedo => "guided_torpedo",
        ItemSubtype.UnguidedTorpedo => "torpedo",
        ItemSubtype.GuidedMissile => "rocket",
        ItemSubtype.StrategicMissile => "heavy_rocket",
        ItemSubtype.AntiAirMissile or ItemSubtype.AirToAirMissile or ItemSubtype.UAM => "aa_missile",
        ItemSubtype.AntiAirTurret or ItemSubtype.AutoCannon => "auto_gun",
        ItemSubtype.PointDefence => "guard_gun",
        ItemSubtype.Machinegun => "machine_gun",
        ItemSubtype.Kamikaze => "kamikaze_drone",
        ItemSubtype.Airbomb => "bomb",
        ItemSubtype.NavalMine => "mine",
        ItemSubtype.Flamethrower => "flamethrower",
        ItemSubtype.Helicopter => "helicopter",
        ItemSubtype.TransportHelicopter => "air_lift",
        ItemSubtype.Fighter => "plane",
        ItemSubtype.Bomber => "bomber",
        ItemSubtype.StealthFighter or ItemSubtype.StealthBomber => "stealth_plane",
        ItemSubtype.Vtol => "vtol",
        ItemSubtype.PlaneDrone => "drone",
        ItemSubtype.Hovercraft => "hovercraft",
        ItemSubtype.WingShip => "wing_ship",
        ItemSubtype.Frigate => "frigate",
        ItemSubtype.Destroyer => "destroyer",
        ItemSubtype.Cruiser => "cruiser",
        ItemSubtype.Carrier => "carrier",
        ItemSubtype.Submarine => "submarine",
        ItemSubtype.Camouflage or ItemSubtype.Flag => "camouflage",
        ItemSubtype.Ability => "boost",
        ItemSubtype.Consumable => "repair",
        ItemSubtype.Landing or >= ItemSubtype.LandingArtillery and <= ItemSubtype.LandingRadio => "landing_craft",
        _ => "ship",
    };
}

/*
 * Maps item ids, stats, effects and achievements to the names of icons, some with a colour. OfItem
 * looks the item up in the catalogue and hands its ability type or its preview type to one of the
 * private overloads, while a ship supplies its own icon. The type of the enum decides which
 * overload of Of is called. Each switch over an enum ends in a fallback, so a value without an arm
 * of its own gets a general icon instead of an exception.
 */
using Quill.Protocol;
using TamberLib.Battles;
using Vantor.Interface;
using Zeph.Items;
using Zeph.Items.Records;

namespace Zeph.Hud.Widgets;

/// <summary>Which icon stands for a thing on the battle's screen.</summary>
public static class HudIcons
{
    /// <summary>A ship, a launched unit, a weapon or an ability.</summary>
    public static string OfItem(string itemId) => ItemCatalogue.Shipped.FindAnyTier(itemId) switch
    {
        ShipItem ship => ship.ClassIcon(),
        AbilityItem ability => Of(ability.Stats.AbilityType),
        { } item => Of(item.Definition.ItemPreviewType),
        null => "help",
    };

    /// <summary>
    /// The icon stands for the stat and not for the direction of a change, so a bonus and a penalty
    /// look the same.
    /// </summary>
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

    /// <summary>
    /// Only fire and flooding have their own look; any other effect shows as marked, in the enemy
    /// colour.
    /// </summary>
    public static (string Icon, Color Color) Of(StatusEffectType effect) => effect switch
    {
        StatusEffectType.Fire => ("fire", Palette.Warn),
        StatusEffectType.Sink => ("flooding", Palette.Info),
        _ => ("marked", Palette.Enemy),
    };

    /// <summary>
    /// Arsons and breakthroughs reuse the pairs of the effects, so changing fire or flooding above
    /// changes these too.
    /// </summary>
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

    static string Of(AbilityType ability) => ability switch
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

    /// <summary>
    /// Mind the torpedoes: Torpedo gives guided_torpedo, and UnguidedTorpedo gives the plain
    /// torpedo. The landing arm is a range over the enum's numeric values, so the order of
    /// ItemSubtype decides what it covers, and a member inserted between its ends becomes a landing
    /// craft unless an arm above it matches first.
    /// </summary>
    static string Of(ItemSubtype kind) => kind switch
    {
        ItemSubtype.Turret => "main_gun",
        ItemSubtype.Cannon => "heavy_gun",
        ItemSubtype.Mortar => "mortar",
        ItemSubtype.Torpedo or ItemSubtype.UAM => "guided_torpedo",
        ItemSubtype.UnguidedTorpedo => "torpedo",
        ItemSubtype.GuidedMissile => "rocket",
        ItemSubtype.StrategicMissile => "heavy_rocket",
        ItemSubtype.AntiAirMissile or ItemSubtype.AirToAirMissile => "aa_missile",
        ItemSubtype.AntiAirTurret or ItemSubtype.AutoCannon => "auto_gun",
        ItemSubtype.Machinegun => "machine_gun",
        ItemSubtype.Kamikaze => "kamikaze_drone",
        ItemSubtype.Airbomb => "bomb",
        ItemSubtype.NavalMine => "mine",
        ItemSubtype.Flamethrower => "flamethrower",
        ItemSubtype.Helicopter or ItemSubtype.TransportHelicopter => "helicopter",
        ItemSubtype.Fighter => "plane",
        ItemSubtype.Bomber => "bomber",
        ItemSubtype.StealthFighter or ItemSubtype.StealthBomber => "stealth_plane",
        ItemSubtype.Vtol => "vtol",
        ItemSubtype.PlaneDrone => "drone",
        ItemSubtype.Hovercraft => "hovercraft",
        >= ItemSubtype.LandingArtillery and <= ItemSubtype.LandingRadio => "landing_craft",
        _ => "ship",
    };
}

using Zeph.Items.Records;
using Zeph.Models.Shapes;
using Zeph.Presentation.Shots;

namespace Zeph.Presentation;

/// <summary>The names of the effects and sounds of hulls, wrecks, weapons and projectiles.</summary>
[ContentKind]
public sealed class ViewCues : DataAsset
{
    const string Path = "Config/ViewCues";

    public static ViewCues Shipped => field ??= ContentFiles.Shipped.Read<ViewCues>(Path);

    /// <summary>In each list the first entry serves everything that no other entry names.</summary>
    public required IReadOnlyList<HullCues> Hulls { get; init; }
    public required IReadOnlyList<WeaponCues> Weapons { get; init; }
    public required IReadOnlyList<ProjectileCues> Projectiles { get; init; }
    public required AircraftCues Aircraft { get; init; }
    public required CrashCues Crash { get; init; }
    public required LandingCues Landing { get; init; }
    public required CollisionCues Collision { get; init; }
    public required DiveCues Dive { get; init; }
    public required HarmCues Harm { get; init; }
    public required WreckCues Wreck { get; init; }

    public HullCues Of(ShipStyle style) => Hulls.FirstOrDefault(cues => cues.Styles.Contains(style), Hulls[0]);

    public WeaponCues Of(WeaponItem weapon) =>
        Weapons.FirstOrDefault(cues => cues.Projectiles.Contains(weapon.Mechanism.Projectile), Weapons[0]);

    public ProjectileCues Of(ProjectileRecord projectile) =>
        Projectiles.FirstOrDefault(cues => cues.Projectiles.Contains(projectile.Id), Projectiles[0]);
}

/// <param name="SprayVfx">The water that a hull on an air cushion blows out beside it.</param>
public sealed record HullCues(IReadOnlyList<ShipStyle> Styles, string EngineVfx, string EngineSfx, string? SprayVfx = null);

public sealed record AircraftCues(
    string Flame, string Cloud, string Smoke, string Blast, string Fire, string JetSfx, string PropellerSfx, string WindSfx);

public sealed record CollisionCues(string Burst, string GroundSfx, string ShipSfx);

public sealed record CrashCues(HitCue Water, HitCue Ground);

public sealed record LandingCues(string HelicopterSfx, string VehicleSfx, string DustVfx);

public sealed record DiveCues(string Vent, string Dive, string Rise, string Bubbles, string DiveSfx, string RiseSfx);

/// <param name="Smoulder">At the worst wounds of a hull.</param>
/// <param name="Blaze">At the same places, later.</param>
public sealed record HarmCues(string Fire, string FireSfx, string Flooding, string FloodingSfx, string Smoulder, string Blaze);

public sealed record WreckCues(string Fire, string Blast, string Steam, string Bubbles, string FireSfx, string BlastSfx, string SteamSfx);

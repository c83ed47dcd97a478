namespace Zeph.Models.Shapes;

/// <summary>What a weapon's model is made from; later tiers (1 to 8) are a little larger and look newer.</summary>
public sealed record WeaponLook(WeaponForm Form, int Barrels = 1, int Tier = 1);

public enum WeaponForm
{
    /// <summary>Built into its carrier: only the muzzles exist.</summary>
    Hidden,
    Gun,
    HeavyGun,
    Mortar,
    AutoCannon,
    PointDefence,
    Flak,

    /// <summary>A box of small missiles against aircraft.</summary>
    SkyLauncher,

    /// <summary>Slanted missile tubes on a frame.</summary>
    Canisters,

    /// <summary>Upright missile cells under hatches.</summary>
    Cells,

    /// <summary>One large upright missile under a lid.</summary>
    Silo,
    TorpedoTubes,
}

namespace Zeph.Rendering.Effects;

/// <summary>
/// The effects of <c>content/Effects</c> that code or the gallery names; most of a battle's effects are listed in
/// <c>Config/ViewCues.json</c>. Each is sized for a destroyer and its gun; scale it for others.
/// </summary>
public static class EffectNames
{
    /// <summary>Fires along its forward axis.</summary>
    public const string GunShot = "GunShot";

    public const string WaterColumn = "WaterColumn";
    public const string Explosion = "Explosion";
    public const string ShipDestroy = "ShipDestroy";
    public const string RamBurst = "RamBurst";

    /// <summary>Burns until it is stopped; its scale across and along is the patch of deck that burns, in metres.</summary>
    public const string Fire = "VFX_Fire";

    // Trails: they last while they are attached to something, and point along its forward axis.
    public const string Tracer = "Tracer";
    public const string MissileTrail = "MissileTrail";
    public const string BowSpray = "BowSpray";
    public const string FunnelSmoke = "FunnelSmoke";
    public const string Bubbles = "Bubbles";
}

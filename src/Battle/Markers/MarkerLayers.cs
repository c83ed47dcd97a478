using Quill.UI.Markers;

namespace Zeph.Markers;

/// <summary>The layers of a battle's markers, and which of them the view and the radar show.</summary>
public static class MarkerLayers
{
    public static readonly MarkerLayer
        ShipStatus = new(nameof(ShipStatus)),
        PawnStatus = new(nameof(PawnStatus)),
        ProjectileStatus = new(nameof(ProjectileStatus)),
        DamageStatus = new(nameof(DamageStatus)),
        FocusLayer = new(nameof(FocusLayer)),
        LandingPoint = new(nameof(LandingPoint)),
        LandingZone = new(nameof(LandingZone)),
        MinimapShipStatus = new(nameof(MinimapShipStatus)),
        MinimapPawnStatus = new(nameof(MinimapPawnStatus)),
        MinimapProjectileStatus = new(nameof(MinimapProjectileStatus)),
        MinimapGhostStatus = new(nameof(MinimapGhostStatus)),
        MiniMapLandingZone = new(nameof(MiniMapLandingZone));

    public static MarkerLayerMask InWorld { get; } = new(ShipStatus, PawnStatus, DamageStatus, FocusLayer, LandingPoint, LandingZone);

    /// <summary>In the world too, but over all the others: no plate may hide what is about to hit.</summary>
    public static MarkerLayerMask Projectiles { get; } = new(ProjectileStatus);

    /// <summary>From the lowest to the highest: a cross must not hide a living enemy, nor a unit what is about to hit.</summary>
    public static IReadOnlyList<MarkerLayerMask> OnMinimap { get; } =
        [new(MinimapGhostStatus, MiniMapLandingZone), new(MinimapShipStatus, MinimapPawnStatus), new(MinimapProjectileStatus)];
}

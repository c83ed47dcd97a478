using Vantor.Entities;
using VantorDI;
using Zeph.Air;
using Zeph.Air.Landing;
using Zeph.Lifecycle;
using Zeph.Net.Pawns;
using Zeph.Weapons;

namespace Zeph.Hud.Alerts;

/// <summary>While the player has a landing in hand, says what is to be done next to get it ashore.</summary>
public sealed class LandingHintService : HudService
{
    [Dependency] readonly LandingDataProviderService _LandingDataProviderService = null!;
    [Dependency] readonly AlertsPanelSettings _Panel = null!;

    (string? Key, string Point) _Said;

    protected override void Update()
    {
        var group = _LandingDataProviderService.SelectedLanding;
        var hint = World.HasTroopsReady(group) ? HintFor(group) : (Key: null, Point: "");
        if (hint == _Said)
            return;

        _Said = hint;
        _Panel.Landing.Show(hint.Key, hint.Point);
    }

    (string? Key, string Point) HintFor(Entity group)
    {
        if (World.Has<TroopsOutTag>(World.FirstWeaponOf(group)))
            return ("Game/Landing/Ashore", "");
        var zone = World.Get<ActiveLandingZoneData>(group).ActiveZoneEntity;
        if (!World.Any<LandingZoneData>())
            return ("Game/Landing/Nowhere", "");
        if (zone.IsNull)
            return (WayToZone(group), "");
        if (World.TryGet(World.Get<TargetData>(group).Target, out LandingPointData point))
            return ("Game/Landing/Fire", point.Name);
        return (World.FreePointOf(zone).IsNull ? "Game/Landing/Full" : "Game/Landing/Aim", "");
    }

    string WayToZone(Entity group)
    {
        if (World.Has<HelicopterLandingTag>(group))
            return "Game/Landing/FlyToZone";

        // Who looks ahead does not see the sector of a ship with a dock.
        bool isAstern = World.TryGet(World.OwnerOf(group), out StraightLandingSectorData sector) && MathF.Abs(sector.MiddleAngle()) > 90;
        return isAstern ? "Game/Landing/SternToZone" : "Game/Landing/SailToZone";
    }
}

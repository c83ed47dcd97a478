using Vantor.Drawing;
using Zeph.Air;
using Zeph.Air.Landing;
using Zeph.Lifecycle;
using Zeph.Net.Pawns;
using Zeph.Weapons;

namespace Zeph.Hud.Alerts;

/// <summary>While the player has a landing selected, says what to do next to get it ashore.</summary>
public sealed class LandingHintService : HudService
{
    [Dependency] readonly LandingDataProviderService _LandingDataProviderService = null!;
    [Dependency] readonly AlertsPanelSettings _Panel = null!;

    protected override void Update()
    {
        var group = _LandingDataProviderService.SelectedLanding;
        var (key, point) = World.HasTroopsReady(group) ? HintFor(group) : (null, "");
        _Panel.Landing.Show(key, point);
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
            return ("Game/Landing/Ready", point.Name);
        return HintToAim(zone);
    }

    /// <summary>
    /// The free point may be out of view: helicopters fly past a zone while it is still in reach, and a dock opens astern.
    /// </summary>
    (string Key, string Point) HintToAim(Entity zone)
    {
        var free = World.FreePointOf(zone);
        if (free.IsNull)
            return ("Game/Landing/Full", "");
        var place = World.PositionOf(free);
        if (Camera.Main is not { } camera || IsInView(camera, place))
            return ("Game/Landing/Aim", "");
        bool isRight = Vector3.Dot(place - camera.Transform.Position, camera.Transform.Right) > 0;
        return ("Game/Landing/LookRound", $"{World.Get<LandingPointData>(free).Name} <icon={(isRight ? "arrow_right" : "arrow_left")}>");
    }

    /// <summary>Along the edges of the screen the panels cover the points.</summary>
    static bool IsInView(Camera camera, Vector3 place) =>
        camera.WorldToViewport(place) is { X: > 0.1f and < 0.9f, Y: > 0.2f and < 0.9f, Z: > 0 };

    string WayToZone(Entity group)
    {
        if (World.Has<HelicopterLandingTag>(group))
            return "Game/Landing/FlyToZone";

        var ship = World.OwnerOf(group);
        if (!World.TryGet(ship, out StraightLandingSectorData sector))
            return "Game/Landing/SailToZone";
        if (IsBehindBeach(sector, World.Get<WorldMatrix>(ship)))
            return "Game/Landing/RoundToBeach";

        // A player who looks ahead does not see the sector of a ship with a dock.
        return MathF.Abs(sector.MiddleAngle()) > 90 ? "Game/Landing/SternToZone" : "Game/Landing/SailToZone";
    }

    bool IsBehindBeach(in StraightLandingSectorData sector, in WorldMatrix ship)
    {
        foreach (var beach in World.Each<StraightLandingZoneData>())
        {
            var waterline = World.Get<WorldMatrix>(World.Get<StraightLandingZoneData>(beach).SpawnPoint);
            if (sector.IsCutOff(ship.Position, ship.Forward.Heading(), waterline))
                return true;
        }

        return false;
    }
}

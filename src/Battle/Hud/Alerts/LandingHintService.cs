using Vantor.Drawing;
using Zeph.Air;
using Zeph.Air.Landing;
using Zeph.Core;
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
        var sector = World.Get<StraightLandingSectorData>(ship);
        var pose = World.Get<WorldMatrix>(ship);
        if (NearestFreeBeach(pose.Position) is not { } beach)
            return "Game/Landing/Nowhere";
        return sector.ObstacleTo(pose.Position, pose.Forward.Heading(), beach) switch
        {
            LandingObstacle.TooFar => "Game/Landing/TooFar",
            LandingObstacle.TooNear => "Game/Landing/TooNear",
            LandingObstacle.Island => "Game/Landing/RoundToBeach",

            // A player who looks ahead does not see the sector of a ship with a dock.
            _ => MathF.Abs(sector.MiddleAngle()) > 90 ? "Game/Landing/SternToZone" : "Game/Landing/SailToZone",
        };
    }

    /// <summary>The hints speak of one beach, so that they lead to it step by step.</summary>
    WorldMatrix? NearestFreeBeach(Vector3 ship)
    {
        WorldMatrix? nearest = null;
        float shortest = float.PositiveInfinity;
        foreach (var beach in World.Each<StraightLandingZoneData, OwnerData>())
        {
            var waterline = World.Get<WorldMatrix>(World.Get<StraightLandingZoneData>(beach).SpawnPoint);
            float distance = Vector3.Distance(ship, waterline.Position);
            if (distance < shortest && !World.FreePointOf(World.OwnerOf(beach)).IsNull)
            {
                nearest = waterline;
                shortest = distance;
            }
        }

        return nearest;
    }
}

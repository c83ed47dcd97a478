using Vantor.Bodies;

namespace Zeph.Detection;

/// <summary>
/// Outlines the ships that the player knows of but cannot make out: through water, land or smoke. The ship that the camera follows is
/// outlined only if it has dived while the camera stays above water, as it does over shallows.
/// </summary>
public sealed class UpdateOutlineSystem : EntitySystem
{
    static readonly CollisionFilter _Ground = CollisionFilter.Against(PhysicsCategoryConfig.Ground);
    static readonly CollisionFilter _GroundAndShips = CollisionFilter.Against(PhysicsCategoryConfig.GroundAndShipsCast);
    static readonly CollisionFilter _Smoke = CollisionFilter.Against(PhysicsCategoryConfig.Smoke);
    static readonly Query _Ships = Query.All<ShipTag, WorldMatrix>().Present<OutlineTag>();

    protected override void OnUpdate()
    {
        var camera = World.Singleton<CameraInfo>().Position;
        foreach (var ship in World.Each(_Ships))
        {
            var place = World.PositionOf(ship);
            bool isHidden = World.Has<CameraTargetTag>(ship) ? IsUnderWater(place) && camera.Y > 0 : IsHidden(place, camera);
            bool isOutlined = isHidden && World.CheckLocalVisible(ship);
            if (isOutlined)
                World.Get<OutlineTag>(ship) = new() { IsBehindSmoke = IsBehindSmoke(place, camera), IsUnderWater = IsUnderWater(place) };
            if (isOutlined != World.IsEnabled<OutlineTag>(ship))
                Later.Enable<OutlineTag>(ship, isOutlined);
        }
    }

    static bool IsUnderWater(Vector3 ship) => ship.Y < ShipDiveData.UnderWaterLevel;

    bool IsHidden(Vector3 ship, Vector3 camera) =>
        IsUnderWater(ship) || camera.Y < 0 || IsBehindLand(ship, camera) || IsBehindSmoke(ship, camera);

    /// <summary>
    /// The second ray stops at hulls, so that the sea bed or a beach beyond the ship's side does not count. Hulls are expensive to test,
    /// and on open water the first ray avoids that.
    /// </summary>
    bool IsBehindLand(Vector3 ship, Vector3 camera) => World.Bodies.CastRay(camera, ship, _Ground, out _)
        && World.Bodies.CastRay(camera, ship, _GroundAndShips, out var hit)
        && hit.Category == PhysicsCategoryConfig.Ground;

    bool IsBehindSmoke(Vector3 ship, Vector3 camera) => World.Any<Smoke>() && World.Bodies.CastRay(camera, ship, _Smoke, out _);
}

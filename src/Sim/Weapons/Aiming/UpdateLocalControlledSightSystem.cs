namespace Zeph.Weapons.Aiming;

/// <summary>
/// The player's unit aims along the camera until that sets off for another unit; a drone along the line to its target.
/// </summary>
public sealed class UpdateLocalControlledSightSystem : EntitySystem
{
    static readonly Query _Controlled = Query.All<LocalPlayerControlTag, TargetData, WorldMatrix, SightData>()
        .None<OnLandingTask, AutopilotTag, PrepareToLoseCameraTargetTag>();

    protected override void OnUpdate()
    {
        var sight = SightData.Of(World.Singleton<CameraInfo>());
        foreach (var unit in World.Each(_Controlled))
        {
            World.Get<SightData>(unit) = World.Has<KamikazeTag>(unit)
                ? Towards(World.Get<TargetData>(unit).TargetPosition, World.PositionOf(unit))
                : sight;
        }
    }

    static SightData Towards(Vector3 target, Vector3 from) => SightData.Along(target, (target - from).Normalized());
}

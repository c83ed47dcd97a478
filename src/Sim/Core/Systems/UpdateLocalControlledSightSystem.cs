namespace Zeph.Core.Systems;

/// <summary>The player's unit aims along the camera; a drone along the line to its target.</summary>
public sealed class UpdateLocalControlledSightSystem : EntitySystem
{
    static readonly Query _Controlled =
        Query.All<LocalPlayerControlTag, TargetData, WorldMatrix, SightData>().None<OnLandingTask, AutopilotTag>();

    protected override void OnUpdate()
    {
        var camera = World.Singleton<CameraInfo>();
        foreach (var unit in World.Each(_Controlled))
        {
            World.Get<SightData>(unit) = World.Has<KamikazeTag>(unit)
                ? Towards(World.Get<TargetData>(unit).TargetPosition, World.Get<WorldMatrix>(unit).Position)
                : new SightData { Position = camera.Position, Forward = camera.Forward, Right = camera.Right, Up = camera.Up };
        }
    }

    static SightData Towards(Vector3 target, Vector3 from)
    {
        var forward = (target - from).Normalized();
        var right = Vector3.Cross(Vectors.Up, forward);
        return new SightData { Position = target, Forward = forward, Right = right, Up = Vector3.Cross(forward, right) };
    }
}

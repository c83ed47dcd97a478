namespace Zeph.Detection;

/// <summary>Lets the marks of where enemies were last known to be run out.</summary>
public sealed class GhostSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<LocalGhostData>())
        {
            ref var ghost = ref World.Get<LocalGhostData>(entity);
            ghost.TimeToHide -= DeltaTime;
            if (ghost.TimeToHide <= 0)
                World.Remove<LocalGhostData>(entity);
        }
    }
}

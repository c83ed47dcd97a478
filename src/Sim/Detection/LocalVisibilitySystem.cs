namespace Zeph.Detection;

/// <summary>Shows the local player what the pawn sees that the camera follows, and nothing else.</summary>
public sealed class LocalVisibilitySystem : EntitySystem
{
    readonly HashSet<Entity> _CurrentVision = [];

    protected override void OnUpdate()
    {
        if (!World.TryGetBuffer<ResultVisibleTarget>(World.First<CameraTargetTag>(), out var vision))
            return;

        _CurrentVision.Clear();
        foreach (var seen in vision)
        {
            _CurrentVision.Add(seen.Entity);
            if (!World.Has<LocalVisibleTag>(seen.Entity) && World.Exists(seen.Entity))
                World.Add<LocalVisibleTag>(seen.Entity);
        }

        foreach (var shown in World.Each<LocalVisibleTag>())
        {
            if (!_CurrentVision.Contains(shown))
                World.Remove<LocalVisibleTag>(shown);
        }
    }
}

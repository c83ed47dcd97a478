namespace Zeph.Detection;

/// <summary>Narrows what each unit sees to what can be hurt. Friends stay in the list: whom to shoot is the weapons' business.</summary>
public sealed class FilterAliveVisionSystem : EntitySystem
{
    /// <summary>Excludes missiles: they carry the lists too, but they have no weapons, and there can be hundreds.</summary>
    static readonly Query _Armed = Query.All<PossibleTarget, ResultVisibleTarget>().None<ProjectileTag>();

    protected override void OnUpdate()
    {
        foreach (var unit in World.Each(_Armed))
        {
            var targets = World.Buffer<PossibleTarget>(unit);
            var visible = World.Buffer<ResultVisibleTarget>(unit);
            targets.Clear();
            targets.Reserve(visible.Count);
            foreach (var seen in visible)
            {
                if (seen.Entity != unit && World.Has<HealthData>(seen.Entity) && !World.Has<DeadTag>(seen.Entity))
                    targets.Add(new PossibleTarget { Entity = seen.Entity });
            }
        }
    }
}

namespace Zeph.Core.Systems;

/// <summary>Counts lifetimes down and tags expired entities for removal.</summary>
public sealed class LifeTimeEntitySystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<LifeTimeData>())
        {
            ref float secondsLeft = ref World.Get<LifeTimeData>(entity).LifeTime;
            secondsLeft -= DeltaTime;
            if (secondsLeft <= 0)
                Later.Add<RemoveTag>(entity);
        }
    }
}

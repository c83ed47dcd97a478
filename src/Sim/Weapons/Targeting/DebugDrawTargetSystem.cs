using Zeph.Toolbox;

namespace Zeph.Weapons.Targeting;

/// <summary>In development builds: an arrow from everything that aims to its target.</summary>
public sealed class DebugDrawTargetSystem : EntitySystem
{
    protected override void OnCreate() => Enabled = Build.IsDevelopment;

    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<TargetData, FireData, SightData>())
        {
            if (World.TryGet(World.Get<TargetData>(entity).Target, out TransformData target))
                DebugDrawUtils.DrawArrow(World.Get<SightData>(entity).Position, target.Position, new Color(0, 0, 1), 10, 10);
        }
    }
}

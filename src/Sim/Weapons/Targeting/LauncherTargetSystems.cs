namespace Zeph.Weapons.Targeting;

/// <summary>Launchers of one kind take their group's target as it is: what they launch steers itself.</summary>
public abstract class LauncherTargetSystem<TKind> : EntitySystem where TKind : IComponent
{
    static readonly Query _Launchers = Query.All<TKind, OwnerData, TargetData, LocalTag>();

    protected override void OnUpdate()
    {
        foreach (var launcher in World.Each(_Launchers))
            World.Get<TargetData>(launcher) = World.Get<TargetData>(World.OwnerOf(launcher));
    }
}

public sealed class RocketLaunchersTargetSystem : LauncherTargetSystem<RocketLauncherTag>;

public sealed class KamikazeLaunchersTargetSystem : LauncherTargetSystem<KamikazeLauncherTag>;

public sealed class TorpedoLaunchersTargetSystem : LauncherTargetSystem<TorpedoLauncherTag>;

using Zeph.Net.Shooting;

namespace Zeph.Air.Landing;

/// <summary>Passes the room's answer to a landing from a helicopter's hoist on to its squadron.</summary>
public sealed class ProvideLaunchStateToSquadronSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        PassOn<ApplyLandingLaunch>();
        PassOn<AbortLandingLaunch>();
    }

    void PassOn<TAnswer>() where TAnswer : struct, IComponent
    {
        foreach (var launcher in World.Each<TAnswer, OwnerData>())
        {
            var squadron = World.OwnerOf(World.CarrierOf(launcher));
            if (World.Has<SquadronTag>(squadron))
                Later.Add<TAnswer>(squadron);
        }
    }
}

/// <summary>Gives a launcher back what it spent on a landing that the room has refused, and spares it the reload.</summary>
public sealed class UpdateAmmunitionCountSystem : EntitySystem
{
    [Dependency] readonly AmmunitionService? _AmmunitionService;

    protected override void OnUpdate()
    {
        foreach (var launcher in World.Each<AbortLandingLaunch, AmmunitionData, GameEntityId>())
        {
            _AmmunitionService?.UpdateWeapon(launcher);
            World.Get<RechargingData>(launcher).RechargeTime = 0;
        }
    }
}

/// <summary>An answer lives for one frame.</summary>
public sealed class ClearLandingLaunchStateSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<ApplyLandingLaunch>())
            Later.Remove<ApplyLandingLaunch>(entity);
        foreach (var entity in World.Each<AbortLandingLaunch>())
            Later.Remove<AbortLandingLaunch>(entity);
    }
}

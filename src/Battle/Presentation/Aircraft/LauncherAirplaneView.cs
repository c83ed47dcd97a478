using Zeph.Air;
using Zeph.Presentation.VFX;
using Zeph.Weapons;

namespace Zeph.Presentation.Aircraft;

/// <summary>The airplanes of a squadron that stand on deck. Their places are empty while it is out.</summary>
public sealed class LauncherAirplaneView : ViewPart
{
    public SceneObject? Parked { get; set; }

    public override void UpdateView(World world, Entity entity) => Parked.IfAlive()?.Active =
        world.Has<ShowDeckStateData>(entity) && !(world.TryGet(entity, out ShootingStatusData status) && status.IsActivated);
}

/// <summary>Warms up the engines of the airplane on deck while its launcher is selected.</summary>
public sealed class LauncherPlaneEngineView : ViewPart
{
    const float WarmThrust = 0.5f, LitFrom = 0.005f;

    /// <summary>The rate per second at which the engines follow.</summary>
    const float Damper = 2.5f;

    float _CurentEngine;

    public List<AirplaneEngineEffect> Engines { get; set; } = [];

    public override void UpdateView(World world, Entity entity)
    {
        float wanted = world.IsEnabled<SelectedWeaponTag>(entity) ? WarmThrust : 0;
        _CurentEngine = Maths.Lerp(_CurentEngine, wanted, Damper * App.Clock.DeltaTime);
        foreach (var engine in Engines)
        {
            engine.Object.Active = _CurentEngine >= LitFrom;
            engine.SetValue(_CurentEngine);
        }
    }

    public override void CleanUpView(World world, Entity entity)
    {
        _CurentEngine = 0;
        Engines = [];
        base.CleanUpView(world, entity);
    }
}

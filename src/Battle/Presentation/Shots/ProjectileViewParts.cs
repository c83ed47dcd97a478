using Quill.EcsView;
using Zeph.Detection;
using Zeph.Physics;
using Zeph.Presentation.Visibility;
using Zeph.Projectiles;
using Zeph.Rendering.Effects;

namespace Zeph.Presentation.Shots;

/// <summary>Shows a projectile once it has left its launcher. One that must be detected is shown only while it is.</summary>
public sealed class ProjectileVisibleView : VisibilityView
{
    protected override bool CheckVisible(World world, Entity entity)
    {
        bool visible = world.CheckProjectileLocalVisible(entity);
        VisionService.SetEntityVision(entity, visible);
        return visible;
    }
}

/// <summary>Lets a tracer grow out of the muzzle, so that it never reaches back through the gun.</summary>
public sealed class MachinegunBulletView : Component, IEntityView
{
    public required Transform _ScaleRoot;

    /// <summary>Metres of the whole tracer.</summary>
    public required float _Size;

    Vector3 _Start;
    bool _Growing;

    public void InitializeView(World world, Entity entity)
    {
        _Start = world.Get<ProjectileSpawnTransformData>(entity).Position;
        Grow(0);
    }

    public void UpdateView(World world, Entity entity)
    {
        if (_Growing)
            Grow(Maths.Clamp01(Vector3.Distance(_Start, Transform.Position) / _Size));
    }

    public void CleanUpView(World world, Entity entity) => Grow(1);

    void Grow(float share)
    {
        _Growing = share < 1;
        _ScaleRoot.LocalScale = new Vector3(1, 1, share);
    }
}

/// <summary>
/// Splashes, once, where a projectile that the sea does not stop goes under. A projectile fired from below makes no splash, which would
/// betray the submarine.
/// </summary>
public sealed class ProjectileWaterCollisionView : ViewPart
{
    public required IReadOnlyList<string> _WaterSurfaceVfxNames;
    public float _Scale = 1;

    [Dependency] readonly FilteredVisualEffectService _FilteredVisualEffectService = null!;

    bool _ShowHit;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _ShowHit = world.Get<ProjectileSpawnTransformData>(entity).Position.Y <= 0;
    }

    public override void UpdateView(World world, Entity entity)
    {
        var position = Transform.Position;
        if (_ShowHit || position.Y > 0)
            return;

        _ShowHit = true;
        var surface = position.WithY(OceanSampling.GetOceanSample(position).Position.Y);
        foreach (string name in _WaterSurfaceVfxNames)
            _FilteredVisualEffectService.GetEffect(name, surface)?.PlayAt(surface, _Scale);
    }
}

/// <summary>Blows up a missile that is shot down.</summary>
public sealed class VFXRocketDeathView : ViewPart
{
    public string VFXName = EffectNames.ShipDestroy;
    public float _Scale = 1;

    [Dependency] readonly FilteredVisualEffectService _FilteredVisualEffectService = null!;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _SignalBus.Subscribe<DeadSignal>(OnDead, this);
    }

    void OnDead(DeadSignal signal)
    {
        if (signal.Entity == Owner && VfxDeathView.WasKilled(World, Owner))
            _FilteredVisualEffectService.GetEffect(VFXName, Transform.Position)?.PlayAt(Transform.Position, _Scale);
    }
}

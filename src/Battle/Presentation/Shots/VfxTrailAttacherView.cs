using Quill.Rendering.Effects;
using Zeph.Detection;
using Zeph.EcsView;
using Zeph.Physics;
using Zeph.Projectiles;
using Zeph.Rendering.Effects;

namespace Zeph.Presentation.Shots;

/// <summary>
/// The trails of a projectile, while it is visible and until its view has arrived. A shot that has glanced off leaves none.
/// </summary>
public class VfxTrailAttacherView : ViewPart
{
    public required IReadOnlyList<string> _VfxNames;
    public float _Scale = 1;

    [Dependency] protected readonly VisualEffectService _VisualEffectService = null!;

    readonly List<AttachedParticleEffect> _TrailEffects = [];
    bool _IsShown;

    public override void UpdateView(World world, Entity entity)
    {
        bool visible = (world.CheckProjectileLocalVisible(entity) || world.Has<OnlyViewTag>(entity)) && !world.Has<RicochetTag>(entity);
        if (visible && !_IsShown)
            Initialize();
        else if (!visible && _IsShown)
            StopEffects();
    }

    protected override void OnCreated() => Object.Require<ProjectileTransformView>().OnDisposeStart += StopEffects;

    protected virtual void Initialize() => SpawnTrails(_VfxNames);

    protected void SpawnTrails(IReadOnlyList<string> names)
    {
        _IsShown = true;
        for (int index = 0; index < names.Count; index++)
            _TrailEffects.Add(_VisualEffectService.PlayOn(names[index], Transform, _Scale));
    }

    protected void StopEffects()
    {
        _IsShown = false;
        // An effect may have ended with its world, and be in use elsewhere by now.
        foreach (var trail in _TrailEffects)
            if (trail.IsAlive() && trail.Controller.Target == Transform)
                trail.Release();
        _TrailEffects.Clear();
    }
}

/// <summary>A rocket from a dived submarine rises in bubbles, breaks the surface and only then leaves smoke.</summary>
public sealed class RocketTrailAttacherView : VfxTrailAttacherView
{
    public required IReadOnlyList<string> _UnderwaterVfxNames, _WaterSurfaceVfxNames;

    bool _IsUnderWater;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _IsUnderWater = false;
    }

    public override void UpdateView(World world, Entity entity)
    {
        var position = Transform.Position;
        if (_IsUnderWater && position.Y >= 0)
        {
            _IsUnderWater = false;
            StopEffects();
            var surface = position.WithY(OceanSampling.GetOceanSample(position).Position.Y);
            foreach (string name in _WaterSurfaceVfxNames)
                _VisualEffectService.PlayAt(name, surface, scale: _Scale);
        }
        base.UpdateView(world, entity);
    }

    protected override void Initialize()
    {
        _IsUnderWater = Transform.Position.Y < ShipDiveData.UnderWaterLevel;
        SpawnTrails(_IsUnderWater ? _UnderwaterVfxNames : _VfxNames);
    }
}

/// <summary>The track on the water above a torpedo that is seen and runs shallow.</summary>
public sealed class UnguidedTorpedoTrailView : ViewPart
{
    /// <summary>The heights between which a torpedo marks the surface.</summary>
    const float MinHeight = -1.5f, MaxHeight = 0.3f;

    public required string _VFXName;

    [Dependency] readonly VisualEffectService _VisualEffectService = null!;

    AttachedParticleEffect? _WaterTrailEffect;

    public override void UpdateView(World world, Entity entity)
    {
        if (world.CheckProjectileLocalVisible(entity) && Transform.Position.Y is >= MinHeight and <= MaxHeight)
            _WaterTrailEffect ??= _VisualEffectService.PlayOn(_VFXName, Transform);
        else
            StopWaterTrailEffect();
    }

    public override void CleanUpView(World world, Entity entity)
    {
        StopWaterTrailEffect();
        base.CleanUpView(world, entity);
    }

    void StopWaterTrailEffect()
    {
        _WaterTrailEffect?.Release();
        _WaterTrailEffect = null;
    }
}

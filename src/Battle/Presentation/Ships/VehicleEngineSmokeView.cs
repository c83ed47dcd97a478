/*
 * Keeps one smoke effect running on each registered pivot while the pawn is alive, visible and has
 * an effect name. Pivots wait in a free set, move to the dictionary when their smoke starts, and
 * return when it is released, so smoke can start again after the pawn has been out of sight. Each
 * update settles this first, then feeds the running effects speed and a smoothed engine labour.
 */
using Quill.Rendering.Effects;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Physics;
using Zeph.Presentation.VFX;
using Zeph.Rendering.Effects;

namespace Zeph.Presentation.Ships;

/// <summary>Smoke at the funnels and exhausts of a pawn that is alive and seen.</summary>
public sealed class VehicleEngineSmokeView : ViewPart
{
    const float LabourRate = 1.5f;

    public string? _SmokeVFXName;
    public float _Scale = 1;

    [Dependency] readonly VisualEffectService _VisualEffectService = null!;
    [Dependency] readonly IVisionService _VisionService = null!;

    readonly Dictionary<ShipEngineSmokeViewPivot, VehicleEngineSmokeEffect> _SmokeEffects = [];
    readonly HashSet<ShipEngineSmokeViewPivot> _FreePivots = [];
    float _Labour;

    /// <summary>
    /// Pivots that already smoke are left out, or the next start would overwrite their effect
    /// without releasing it.
    /// </summary>
    public void EngineSmokesPositions(IEnumerable<ShipEngineSmokeViewPivot> engineSmokesPivots) =>
        _FreePivots.UnionWith(engineSmokesPivots.Where(pivot => !_SmokeEffects.ContainsKey(pivot)));

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _Labour = 0;
    }

    public override void UpdateView(World world, Entity entity)
    {
        if (!world.Has<DeadTag>(entity) && _VisionService.IsEntityVisible(entity) && _SmokeVFXName is { Length: > 0 } name)
            StartSmokeEffects(name);
        else
            StopSmokeEffects();

        float speed = world.ForwardSpeedOf(entity);
        if (world.TryGet(entity, out ShipTrailViewData ship) && ship.EngineMaxVelocity > 0)
        {
            // How far speed lags behind the throttle, ahead or astern: full throttle at rest gives
            // 1, at half of top speed 0.5, at top speed 0. Labour eases towards this even while no
            // smoke is shown.
            float lead = MathF.Abs(ship.EngineMoveThrottle) - speed * Maths.Sign(ship.EngineMoveThrottle) / ship.EngineMaxVelocity;
            _Labour = float.Lerp(_Labour, Maths.SmoothStep(0.2f, 0.9f, lead), Maths.ApproachShare(LabourRate, App.Clock.DeltaTime));
        }

        foreach (var smoke in _SmokeEffects.Values)
        {
            smoke.SetSpeed(speed);
            smoke.SetLabour(_Labour);
        }
    }

    public override void CleanUpView(World world, Entity entity)
    {
        StopSmokeEffects();
        base.CleanUpView(world, entity);
    }

    void StartSmokeEffects(string name)
    {
        foreach (var pivot in _FreePivots)
        {
            if (pivot.IsAlive())
                _SmokeEffects[pivot] = (VehicleEngineSmokeEffect)_VisualEffectService.PlayOn(name, pivot.Transform, _Scale);
        }

        // This also drops the pivots that were no longer alive and got no smoke.
        _FreePivots.Clear();
    }

    void StopSmokeEffects()
    {
        foreach (var (pivot, smoke) in _SmokeEffects)
        {
            smoke.Release();
            _FreePivots.Add(pivot);
        }

        _SmokeEffects.Clear();
    }
}

/*
 * Drives the screws, wash and engine sound of a ship from one smoothed throttle. Pivots come from
 * the search in InitializeView or from a later call to RegisterEnginePivots, which stops running
 * effects so that the next update starts them on the new pivots. UpdateView moves the throttle
 * first, then starts or stops effects by visibility, and last sets their strength. The playing
 * flag makes starting and stopping harmless to repeat in each frame.
 */
using Quill.Rendering.Effects;
using Zeph.Audio;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Models;
using Zeph.Physics;
using Zeph.Physics.Driving;
using Zeph.Rendering.Effects;

namespace Zeph.Presentation.Ships;

/// <summary>Turns a ship's screws with its throttle, and plays their wash and the engine's sound while the ship is seen.</summary>
public sealed class ShipEngineView : ViewPart
{
    const float IdleVolume = 0.45f;

    public required string _VFXName, _SFXName;

    /// <summary>The rate per second at which the screws follow the throttle.</summary>
    public float _ThrottleDamping = 0.1f;

    /// <summary>A generated model turns its own screws, and only needs the speed.</summary>
    public ModelView? _Model;

    [Dependency] readonly VisualEffectService _VisualEffectService = null!;
    [Dependency] readonly IVisionService _VisionService = null!;
    [Dependency] readonly AudioService _AudioService = null!;

    readonly List<AttachedParticleEffect> _EngineEffects = [];
    List<ShipEngineViewPivot> _ShipEnginePivots = [];
    float _MaxRotorRotationSpeed = 100, _CurrentEngineThrottle;
    bool _EngineEffectPlaying;

    /// <summary>
    /// Created on first use, because the sound's name is set only after construction.
    /// </summary>
    EngineLoop _EngineSound => field ??= new EngineLoop(_SFXName, IdleVolume);

    public void RegisterEnginePivots(List<ShipEngineViewPivot> enginePivots)
    {
        // Pivots that this view already drives no longer show their full speed.
        if (enginePivots.SequenceEqual(_ShipEnginePivots))
            return;
        TryStopEngineEffects();
        _ShipEnginePivots = enginePivots;
        // Without pivots the maximum is 0, where Max alone would throw on an empty sequence.
        _MaxRotorRotationSpeed = enginePivots.Select(pivot => pivot.Rotation?.Speed.Z ?? 0).DefaultIfEmpty().Max();
    }

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _CurrentEngineThrottle = 0;
        RegisterEnginePivots(Object.FindAll<ShipEngineViewPivot>(Scope.Descendants, inactiveToo: true));
    }

    public override void UpdateView(World world, Entity entity)
    {
        bool isDead = world.Has<DeadTag>(entity);
        // Runs before the visibility check, so the throttle stays current while the ship is
        // unseen. A dead ship's goal is 0, which lets the screws run down gradually.
        UpdateRotors(isDead ? 0 : world.Get<ShipTrailViewData>(entity).EngineThrottle);
        if (isDead || !_VisionService.IsEntityVisible(entity))
        {
            TryStopEngineEffects();
            return;
        }

        TryStartEngineEffects();
        float load = MathF.Abs(_CurrentEngineThrottle);
        // Effects are started one per pivot, so a filled list guarantees that the first pivot
        // exists.
        if (_EngineEffects.Count > 0)
            _EngineSound.KeepPlaying(_AudioService, _ShipEnginePivots[0].VFXTransform, load);
        foreach (var effect in _EngineEffects)
            effect.SetStrength(load);
    }

    public override void CleanUpView(World world, Entity entity)
    {
        TryStopEngineEffects();
        base.CleanUpView(world, entity);
    }

    void UpdateRotors(float throttle)
    {
        float goal = throttle < 0 ? throttle * MovementSystem.ReverseShare : throttle;
        // Closes a share of the remaining gap in each frame: at a damping of 0.1 and a frame of
        // 0.05 seconds, a throttle of 0 with goal 1 becomes 0.005.
        _CurrentEngineThrottle = Maths.Lerp(_CurrentEngineThrottle, goal, App.Clock.DeltaTime * _ThrottleDamping);
        _Model?.Throttle = _CurrentEngineThrottle;
        // A negative throttle gives a negative speed, so the screws turn the other way in reverse.
        foreach (var pivot in _ShipEnginePivots)
            pivot.Rotation?.Speed = new Vector3(0, 0, _MaxRotorRotationSpeed * _CurrentEngineThrottle);
    }

    void TryStartEngineEffects()
    {
        if (_EngineEffectPlaying)
            return;
        // Set before the lookup, so that a missing effect is not looked up again in each frame.
        _EngineEffectPlaying = true;
        if (!_VisualEffectService.HasEffect(_VFXName))
            return;

        foreach (var pivot in _ShipEnginePivots)
            _EngineEffects.Add(_VisualEffectService.PlayOn(_VFXName, pivot.VFXTransform));
    }

    void TryStopEngineEffects()
    {
        if (_EngineEffectPlaying)
            StopEngineEffects();
        _EngineEffectPlaying = false;
    }

    void StopEngineEffects()
    {
        _EngineEffects.ForEach(ViewExtensions.Release);
        _EngineEffects.Clear();
        _EngineSound.Stop();
    }
}

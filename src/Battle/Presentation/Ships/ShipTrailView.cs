using Quill.Rendering.Effects;
using Vantor.Drawing.Outdoors;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Physics;
using Zeph.Presentation.VFX;
using Zeph.Rendering.Effects;

namespace Zeph.Presentation.Ships;

/// <summary>The wake of a hull that is seen, and the water that it throws up while it is alive and afloat.</summary>
public sealed class ShipTrailView : ViewPart
{
    /// <summary>A hull that moves more than this many metres in a frame has been teleported.</summary>
    const float Teleport = 5;

    /// <summary>Metres above the water between which a diving hull loses its wake.</summary>
    const float WakeGone = -2.2f, WakeWhole = -0.5f;
    const float FlyingWake = 0.6f, WakeRate = 2;

    /// <summary>
    /// Metres a second from which a wing ship blows spray. When she is slower she lies so low that it would fly through her own wings. In port
    /// she never gets as fast, not even while she catches up with her place.
    /// </summary>
    const float WingSprayFrom = 2.8f;

    public required string _VFXName;
    public required Wake _Wake;

    /// <summary>Bow and stern on the waterline.</summary>
    public required Vector3 _NosePosition, _StemPosition;
    public float _Scale = 1, _BowHeight = 0.3f, _FlyHeight = 0.4f;

    /// <summary>The spray that a hull carried by air blows from under itself, and where, which follows the water's height.</summary>
    public string? _SprayVFXName;
    public Transform? _SprayPoint;
    public float _SprayScale = 1;

    [Dependency] readonly VisualEffectService _VisualEffectService = null!;
    [Dependency] readonly IVisionService _VisionService = null!;

    ShipTrailEffect? _WaterTrailEffect;
    AttachedParticleEffect? _Spray;
    Vector3 _LastPosition;
    bool _CanFly;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _CanFly = world.Has<GlideBuoyancyData>(entity);
        _LastPosition = Transform.Position;
        _Wake.Strength = 1;
    }

    public override void UpdateView(World world, Entity entity)
    {
        var (ship, position) = (world.Get<ShipTrailViewData>(entity), Transform.Position);
        float height = position.Y - OceanSampling.GetOceanSample(position).Position.Y;
        bool isVisible = _VisionService.IsEntityVisible(entity), flies = _CanFly && height >= _FlyHeight;
        bool isUnder = world.IsUnderWater(entity);
        bool jumped = Vector3.Distance(position, _LastPosition) > Teleport;
        _LastPosition = position;

        _Wake.Enabled = isVisible && !jumped;
        float strength = flies ? FlyingWake : Maths.SmoothStep(WakeGone, WakeWhole, height);
        _Wake.Strength = float.Lerp(_Wake.Strength, strength, Maths.ApproachShare(WakeRate, App.Clock.DeltaTime));
        if (!isVisible || isUnder || jumped || world.Has<DeadTag>(entity) || ship.EngineMaxVelocity <= 0)
        {
            StopWaterTrailEffect();
            return;
        }

        var trail = _WaterTrailEffect ??= StartWaterTrailEffect();
        float speed = Vector3.Dot(ship.LinearVelocity, ship.TransformForward);
        trail.SetSpeed(speed, ship.EngineMaxVelocity);
        trail.SetThrottle(flies ? 0 : speed / ship.EngineMaxVelocity);
        trail.SetFlyStatus(flies);
        trail.UpdateAttachedOceanPosition(ship);
        _SprayPoint?.Position = position.WithY(position.Y - height);
        _Spray?.SetStrength(_CanFly && MathF.Abs(speed) < WingSprayFrom ? 0 : MathF.Abs(speed) / ship.EngineMaxVelocity);
    }

    public override void CleanUpView(World world, Entity entity)
    {
        StopWaterTrailEffect();
        base.CleanUpView(world, entity);
    }

    ShipTrailEffect StartWaterTrailEffect()
    {
        var trail = (ShipTrailEffect)_VisualEffectService.PlayOn(_VFXName, Transform, _Scale);
        trail.SetShipTrailPositions(_NosePosition, _StemPosition, _BowHeight);
        if (_SprayVFXName is not null && _SprayPoint is not null)
            _Spray = _VisualEffectService.PlayOn(_SprayVFXName, _SprayPoint, _SprayScale);
        return trail;
    }

    void StopWaterTrailEffect()
    {
        _WaterTrailEffect?.Release();
        _Spray?.Release();
        _WaterTrailEffect = null;
        _Spray = null;
    }
}

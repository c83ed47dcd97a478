using Vantor.Drawing.Outdoors;
using Zeph.Air;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Models;
using Zeph.Models.Shapes;
using Zeph.Presentation.Animators;

namespace Zeph.Presentation.Landing;

/// <summary>The boat that ferries a vehicle from its ship. It rides the waves, stays at the waterline, and fades there.</summary>
public sealed class LandingCraftView : ViewPart
{
    /// <summary>The height of the boat's deck, and that of a track below which it is over water.</summary>
    const float Deck = 0.13f, Waterline = 0.03f;
    const float SecondsBeached = 8, SecondsToFade = 1.5f, SinkingSpeed = 0.4f;
    const float SecondsToLowerRamp = 0.5f, RampDegrees = 68;

    /// <summary>The rate at which the vehicle settles onto deck or ground.</summary>
    const float SettleRate = 8;

    static readonly UnitShape _Boat = new(UnitForm.LandingCraft, Length: 2.8f, Width: 1.15f);

    [Dependency] readonly IVisionService _VisionService = null!;

    ModelView _Vehicle = null!, _Hull = null!;
    VehicleSpeedAnimationView? _Wheels;
    Wake _Wake = null!;
    (Vector3 Position, Quaternion Rotation) _Berth;
    bool _WasAfloat;
    float _Lift, _Sunk, _SecondsAshore;

    /// <param name="root">Its turning wheels, if it has any, stand still on board.</param>
    /// <param name="vehicle">The boat becomes its child, so that both are shown and hidden together.</param>
    public static void AddTo(SceneObject root, ModelView vehicle, Livery livery, float speed) => root.Add(new LandingCraftView
    {
        _Vehicle = vehicle,
        _Wheels = root.Get<VehicleSpeedAnimationView>(),
        _Hull = ModelObjects.Unit(_Boat with { Livery = livery }, vehicle.Object),
        _Wake = root.Add(new Wake { Length = _Boat.Length, Beam = _Boat.Width, FullSpeed = speed }),
    });

    public override void UpdateView(World world, Entity entity)
    {
        bool isAfloat = Transform.Position.Y < Waterline;
        bool isAboard = isAfloat || (!_WasAfloat && !world.Has<DirectSpawnTag>(entity) && world.IsEnabled<LandingProcessData>(entity));
        _WasAfloat |= isAfloat;
        _Wheels?._Enable = !isAboard;
        _Wake.Strength = isAfloat && _VisionService.IsEntityVisible(entity) ? 1 : 0;
        if (isAfloat && world.Has<DeadTag>(entity))
            _Sunk += SinkingSpeed * App.Clock.DeltaTime;

        float swell = isAfloat ? Sea.Current?.HeightAt(Transform.Position) ?? 0 : 0;
        _Lift = float.Lerp(_Lift, isAboard ? Deck + swell : 0, Maths.ApproachShare(SettleRate, App.Clock.DeltaTime));
        _Vehicle.Transform.LocalPosition = Vectors.Up * (_Lift - _Sunk);
        if (isAboard)
            _Berth = (_Vehicle.Transform.Position - Vectors.Up * Deck, Transform.Rotation);
        else if (_WasAfloat)
            _SecondsAshore += App.Clock.DeltaTime;

        float left = 1 - Maths.Clamp01((_SecondsAshore - SecondsBeached) / SecondsToFade);
        _Hull.Object.Active = (isAboard || _WasAfloat) && left > 0;
        if (!_Hull.Object.Active)
            return;

        _Hull.Transform.SetPose(_Berth.Position, _Berth.Rotation);
        _Hull.TurnPart(ModelView.Ramp, RampDegrees * Maths.Clamp01(_SecondsAshore / SecondsToLowerRamp));
        if (left < 1)
            _Hull.Opacity = left * _Vehicle.Opacity;
    }
}

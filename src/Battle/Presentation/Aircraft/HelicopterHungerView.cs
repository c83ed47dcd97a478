using Zeph.Air;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Models;
using Zeph.Models.Shapes;

namespace Zeph.Presentation.Aircraft;

/// <summary>The vehicle below a transport helicopter: it trails behind the motion, is let down on its sling, and then is gone.</summary>
public sealed class HelicopterHungerView : ViewPart
{
    /// <summary>Metres from the hoist to the vehicle's roof: in flight, and when it has been let down.</summary>
    const float ShortSling = 0.7f, LongSling = 1.65f;
    const float AnimationTime = 1.5f;

    /// <summary>Degrees of swing for each metre a second, and the rate at which the swing follows the speed.</summary>
    const float VelocityMult = 2, SwingRate = 6;

    /// <summary>The share of a vehicle's length at which the sling holds it above its wheels.</summary>
    const float RoofShare = 0.25f;

    SceneObject _ViewRoot = null!;
    Transform _Sling = null!, _Vehicle = null!;
    float _RoofHeight;
    Vector3 _Swing;
    float? _PaidOut;

    public static void AddTo(SceneObject root, SceneObject stand, UnitShape vehicle)
    {
        var load = new SceneObject("Load", stand);
        root.Add(new HelicopterHungerView
        {
            _ViewRoot = load,
            _Sling = new SceneObject("Sling", load).Add(new ModelView { Source = () => ModelLibrary.Sling }).Transform,
            _Vehicle = ModelObjects.Unit(vehicle, load).Transform,
            _RoofHeight = RoofShare * vehicle.Length,
        });
    }

    public override void UpdateView(World world, Entity entity)
    {
        var helicopter = world.CarrierOf(entity);
        if (_PaidOut is null && world.Has<PlayTrosseAnimation>(helicopter))
        {
            world.Remove<PlayTrosseAnimation>(helicopter);
            _PaidOut = 0;
        }

        bool isSetDown = world.Has<ReturnAfterLandingTag>(helicopter);
        if (world.Has<LocalTag>(entity) && _PaidOut is not null)
            world.Get<NetworkHelicopterLandingOutput>(entity) = new() { PlayAnimation = true, ReturnPhase = isSetDown };

        _ViewRoot.Active = !isSetDown;
        if (!isSetDown && world.TryGet(helicopter, out TransformData pose))
            SwingLoad(pose, world.VelocityOf(helicopter));
    }

    void SwingLoad(in TransformData helicopter, Vector3 velocity)
    {
        var heading = Rotations.Euler(0, helicopter.Forward.Heading(), 0);
        var speed = heading.Inverse().Rotate(velocity);
        var wanted = new Vector3(speed.Z, 0, -speed.X) * VelocityMult;
        _Swing = Vector3.Lerp(_Swing, wanted, Maths.ApproachShare(SwingRate, App.Clock.DeltaTime));
        _ViewRoot.Transform.Rotation = heading * Rotations.Euler(_Swing);

        _PaidOut += App.Clock.DeltaTime / AnimationTime;
        float length = Maths.Lerp(ShortSling, LongSling, _PaidOut ?? 0);
        _Sling.LocalScale = new Vector3(1, length, 1);
        _Vehicle.LocalPosition = -Vectors.Up * (length + _RoofHeight);
    }
}

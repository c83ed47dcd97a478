using Vantor.Animation;
using Vantor.Bodies;
using Zeph.Air;
using Zeph.Models;
using Zeph.Models.Units;
using Zeph.Presentation.Animators;

namespace Zeph.Presentation.Aircraft;

/// <summary>Tells an airplane's model whether its wheels are down, how it pitches and rolls, and how hard it brakes.</summary>
public sealed class AirplaneAnimationView : AnimationView
{
    public const string Gear = nameof(Gear), Vertical = nameof(Vertical), Horizontal = nameof(Horizontal), Break = nameof(Break);

    /// <summary>The shares of its thrust between which it comes to brake fully.</summary>
    const float BreakPercentStart = 0.3f, BreakPercentEnd = 0.2f;

    public override void UpdateView(World world, Entity entity)
    {
        if (Animator is not { } animator)
            return;

        bool isOnDeck = world.IsEnabled<TakeOffData>(entity);
        var flight = world.Get<AirMovementViewData>(entity);
        var rates = isOnDeck ? Vector3.Zero : world.Get<BodyVelocity>(entity).Angular;
        animator.SetBool(Gear, isOnDeck);
        animator.SetFloat(Vertical, -rates.X / flight.MaxPitchSpeed);
        animator.SetFloat(Horizontal, rates.Z / flight.MaxRollSpeed);
        animator.SetFloat(Break, Maths.InverseLerp(BreakPercentStart, BreakPercentEnd, world.ThrustOf(entity)));
    }
}

/// <summary>Moves the wheels, tail planes and air brake of a generated airplane as its animator's parameters say.</summary>
public sealed class AirplaneSurfaces : Component
{
    const float GearSeconds = 0.7f, ElevonDegrees = 22, AirBrakeDegrees = 55;

    float _GearDown = 1;

    public required Animator Animator { get; init; }
    public required ModelView Model { get; init; }

    protected override void OnEnabled() => _GearDown = Animator.GetFloat(AirplaneAnimationView.Gear);

    protected override void OnLateFrame()
    {
        _GearDown = Maths.MoveTowards(_GearDown, Animator.GetFloat(AirplaneAnimationView.Gear), App.Clock.DeltaTime / GearSeconds);
        Model.ExtendPart("Gear", _GearDown);

        // A tail plane turned about the right axis lifts its trailing edge, which presses its side down.
        float pull = Animator.GetFloat(AirplaneAnimationView.Vertical), roll = Animator.GetFloat(AirplaneAnimationView.Horizontal);
        Model.TurnPart("RightElevon", ElevonDegrees * Maths.Clamp(pull - roll, -1, 1));
        Model.TurnPart("LeftElevon", ElevonDegrees * Maths.Clamp(pull + roll, -1, 1));
        Model.TurnPart(UnitBuilder.AirBrake, AirBrakeDegrees * Animator.GetFloat(AirplaneAnimationView.Break));
    }
}

using Vantor.Animation;
using Zeph.Models;

namespace Zeph.Presentation.Animators;

/// <summary>Sets the rudders, diving planes and ramp of a generated model as its animator's parameters say.</summary>
public sealed class ControlSurfaces : Component
{
    const float RudderDegrees = 35, PlaneDegrees = 25, RampDegrees = 80;
    const float SecondsToLowerRamp = 2;

    float _RampDown;

    public required Animator Animator { get; init; }
    public required ModelView Model { get; init; }

    protected override void OnLateFrame()
    {
        if (!Animator.Enabled)
            return;
        Model.Swing("Rudder", RudderDegrees * Animator.GetFloat(ShipAnimationView.HorizontalRudderAngle));
        Model.Swing("Planes", PlaneDegrees * Maths.Clamp(Animator.GetFloat(SubmarineAnimationView.VerticalRudderAngle), -1, 1));

        float wanted = Animator.GetBool(StraightLandingAnimationView.Landing) ? 1 : 0;
        if (wanted == _RampDown)
            return;
        _RampDown = Maths.MoveTowards(_RampDown, wanted, App.Clock.DeltaTime / SecondsToLowerRamp);
        Model.Swing(ModelView.Ramp, RampDegrees * Maths.SmoothStep(0, 1, _RampDown));
    }
}

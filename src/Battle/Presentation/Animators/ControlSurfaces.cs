using Vantor.Animation;
using Zeph.Models;

namespace Zeph.Presentation.Animators;

/// <summary>Sets the rudders and diving planes of a generated model as its animator's parameters say.</summary>
public sealed class ControlSurfaces : Component
{
    const float RudderDegrees = 35, PlaneDegrees = 25;

    public required Animator Animator { get; init; }
    public required ModelView Model { get; init; }

    protected override void OnLateFrame()
    {
        if (!Animator.Enabled)
            return;
        Model.Swing("Rudder", RudderDegrees * Animator.GetFloat(ShipAnimationView.HorizontalRudderAngle));
        Model.Swing("Planes", PlaneDegrees * Maths.Clamp(Animator.GetFloat(SubmarineAnimationView.VerticalRudderAngle), -1, 1));
    }
}

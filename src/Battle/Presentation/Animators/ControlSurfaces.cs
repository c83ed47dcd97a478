using Vantor.Animation;
using Zeph.Models;

namespace Zeph.Presentation.Animators;

/// <summary>Sets the rudders, diving planes, hatches and ramp of a generated model as its animator's parameters say.</summary>
public sealed class ControlSurfaces : Component
{
    const float RudderDegrees = 35, PlaneDegrees = 25, RampDegrees = 80, HatchDegrees = 105;
    const float SecondsToLowerRamp = 2, SecondsToOpenHatches = 1.4f;

    float _RampDown, _HatchesOpen;

    public required Animator Animator { get; init; }
    public required ModelView Model { get; init; }

    protected override void OnLateFrame()
    {
        if (!Animator.Enabled)
            return;
        Model.TurnPart("Rudder", -RudderDegrees * Animator.GetFloat(ShipAnimationView.HorizontalRudderAngle));
        Model.TurnPart("Planes", PlaneDegrees * Maths.Clamp(Animator.GetFloat(SubmarineAnimationView.VerticalRudderAngle), -1, 1));
        Open(ModelView.Ramp, RampDegrees, SecondsToLowerRamp, Animator.GetBool(StraightLandingAnimationView.Landing), ref _RampDown);
        bool showsTubes = Animator.GetInt(WeaponAnimationView.ActiveSlotIndex) != WeaponAnimationView.NoSlot;
        Open(ModelView.Hatches, HatchDegrees, SecondsToOpenHatches, showsTubes, ref _HatchesOpen);
    }

    /// <summary>Swings a part open or shut. An open one is set in every frame, since the model may appear meanwhile.</summary>
    void Open(string part, float degrees, float seconds, bool isWanted, ref float share)
    {
        if (!isWanted && share == 0)
            return;
        share = Maths.MoveTowards(share, isWanted ? 1 : 0, App.Clock.DeltaTime / seconds);
        Model.TurnPart(part, degrees * Maths.SmoothStep(0, 1, share));
    }
}

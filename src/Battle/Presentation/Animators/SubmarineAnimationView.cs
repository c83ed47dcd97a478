using Zeph.Presentation.Ships;

namespace Zeph.Presentation.Animators;

/// <summary>Turns a submarine's rudders with the helm, and tilts its diving planes as it sinks and rises.</summary>
public sealed class SubmarineAnimationView : ShipAnimationView
{
    public const string DiveMode = nameof(DiveMode), VerticalRudderAngle = nameof(VerticalRudderAngle);

    /// <summary>Metres a second at which the planes stand at their limit.</summary>
    const float MaxDiveSpeed = 0.5f;

    SubmarineDiveView? _SubmarineDiveView;
    float _LastDepth;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _SubmarineDiveView = Object.Find<SubmarineDiveView>(Scope.Ancestors, inactiveToo: true);
        _LastDepth = Transform.Position.Y;
    }

    public override void UpdateView(World world, Entity entity)
    {
        base.UpdateView(world, entity);
        float seconds = App.Clock.DeltaTime, height = Transform.Position.Y;
        if (Animator is not { } animator || seconds <= 0)
            return;

        float sinking = (_LastDepth - height) / seconds / MaxDiveSpeed;
        animator.SetBool(DiveMode, _SubmarineDiveView is { Dive: true });
        animator.SetFloat(VerticalRudderAngle, Maths.Lerp(animator.GetFloat(VerticalRudderAngle), sinking, seconds));
        _LastDepth = height;
    }
}

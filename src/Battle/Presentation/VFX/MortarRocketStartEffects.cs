using System.Collections;
using Quill.Rendering.Effects;
using Vantor.Animation;

namespace Zeph.Presentation.VFX;

/// <summary>Lasts for as long as what it is attached to is there and active.</summary>
public sealed class AttacherEffect : VisualEffect
{
    public required AttachmentController Controller { get; init; }

    protected override IEnumerator PlayFiber()
    {
        yield return Wait.While(() => Controller.Target.IfAlive() is { Object.ActiveInHierarchy: true });
    }

    protected override void AfterPlay() => Controller.ClearTarget();
}

/// <summary>Throws a rocket out of its cell before the motor lights. Its launcher sets the life time and the animator's speed.</summary>
public sealed class MortarRocketStartAnimationEffect : VisualEffect
{
    /// <summary>The part that the animator moves, with the rocket attached.</summary>
    public required Transform AttachPivot { get; init; }

    public Animator MainAnimator => field ??= Object.Find<Animator>(Scope.Descendants, inactiveToo: true)
        ?? throw new PlainException($"{this} has no animator.");

    /// <summary>Seconds left.</summary>
    public float LifeTime { get; set; }

    protected override IEnumerator PlayFiber()
    {
        while (LifeTime > 0)
        {
            yield return Wait.NextFrame;
            LifeTime -= App.Clock.DeltaTime;
        }
    }

    protected override void AfterPlay()
    {
        MainAnimator.Stop();
        AttachPivot.LocalPosition = Vector3.Zero;
    }
}

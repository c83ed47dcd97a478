using Vantor.Animation;

namespace Zeph.Presentation.Animators;

/// <summary>A view part to which a model hands its animator.</summary>
public interface IAnimation
{
    void RegisterAnimator(Animator animator);
}

/// <summary>Writes parameters of the model's animator, and does nothing until there is one.</summary>
public abstract class AnimationView : ViewPart, IAnimation
{
    protected Animator? Animator { get => field.IfAlive(); private set; }

    public virtual void RegisterAnimator(Animator animator) => Animator = animator;
}

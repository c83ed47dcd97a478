using Vantor.Animation;

namespace Zeph.UI.Animations;

/// <summary>Sets a parameter of the animator on its object whenever that enters a state.</summary>
public sealed class AnimStateEnter : Component
{
    public required string State { get; init; }
    public required string Parameter { get; init; }
    public int SetValue { get; init; }

    Animator Animator => field ??= Object.Require<Animator>();

    protected override void OnEnabled() => Animator.StateEntered += OnStateEntered;

    protected override void OnDisabled() => Animator.StateEntered -= OnStateEntered;

    void OnStateEntered(AnimatorStateInfo state)
    {
        if (state.Name == State && Parameter.Length > 0)
            Animator.SetInt(Parameter, SetValue);
    }
}

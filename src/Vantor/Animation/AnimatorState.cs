namespace Vantor.Animation;

/// <summary>A named state of an <see cref="Animator"/>. It lasts as long as its clip unless a duration is given.</summary>
public sealed record AnimatorState(string Name, AnimationClip? Clip = null)
{
    public float Duration { get; init; } = Clip?.Length ?? 0;
    public bool Loops { get; init; }

    /// <summary>A parameter, 0 to 1, that says where the clip stands, in place of time.</summary>
    public string? DrivenBy { get; init; }
}

/// <summary>A way from one state (from any, if null) to another. Without a condition or trigger it waits for the state's end.</summary>
public sealed record AnimatorTransition(string? From, string To)
{
    public Func<Animator, bool>? When { get; init; }

    /// <summary>Must be set, and is used up by taking this way.</summary>
    public string? Trigger { get; init; }

    /// <summary>Whether a condition or trigger also waits until the state has run out.</summary>
    public bool WaitsForEnd { get; init; }
}

/// <summary>A state at one moment.</summary>
/// <param name="NormalizedTime">Time in the state, in its lengths.</param>
public readonly record struct AnimatorStateInfo(string Name, float Length, float NormalizedTime, bool Loops);

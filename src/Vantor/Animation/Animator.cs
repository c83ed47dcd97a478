namespace Vantor.Animation;

/// <summary>Runs through named states by its parameters and plays their clips. Whenever it is enabled it starts in the first.</summary>
public sealed class Animator : Component
{
    const float BeforeStart = -1;

    AnimatorState? _State;
    float _Time, _EventsRaisedUpTo;

    public event Action<AnimatorStateInfo>? StateEntered, StateLeft;

    /// <summary>A named moment of a clip was passed.</summary>
    public event Action<string>? EventReached;

    public IReadOnlyList<AnimatorState> States { get; init; } = [];

    /// <summary>Asked in this order; at most one is taken in a frame.</summary>
    public IReadOnlyList<AnimatorTransition> Transitions { get; init; } = [];

    /// <summary>All parameters with their first values. Switches and triggers are 0 or 1.</summary>
    public Dictionary<string, float> Parameters { get; init; } = [];
    public float Speed { get; set; } = 1;
    public bool UsesRealTime { get; set; }

    public AnimatorStateInfo Current => _State is { } state
        ? new(state.Name, state.Duration, state.Duration > 0 ? _Time / state.Duration : 1, state.Loops)
        : new("", 0, 0, false);

    public bool HasParameter(string name) => Parameters.ContainsKey(name);
    public float GetFloat(string name) => IsKnown(name) ? Parameters[name] : 0;
    public int GetInt(string name) => (int)GetFloat(name);
    public bool GetBool(string name) => GetFloat(name) != 0;
    public void SetInt(string name, int value) => SetFloat(name, value);
    public void SetBool(string name, bool value) => SetFloat(name, value ? 1 : 0);
    public void SetTrigger(string name) => SetBool(name, true);
    public void ResetTrigger(string name) => SetBool(name, false);

    public void SetFloat(string name, float value)
    {
        if (IsKnown(name))
            Parameters[name] = value;
    }

    /// <summary>Enters a state at once, also anew.</summary>
    public void Play(string name)
    {
        if (States.FirstOrDefault(state => state.Name == name) is not { } next)
        {
            Log.Once(LogLevel.Error, $"{this} has no state '{name}'.");
            return;
        }

        Stop();
        (_State, _Time, _EventsRaisedUpTo) = (next, 0, BeforeStart);
        next.Clip?.Sample(0);
        StateEntered.RaiseEach(Current);
    }

    /// <summary>Leaves the state and stays in none until <see cref="Play"/>.</summary>
    public void Stop()
    {
        if (_State is null)
            return;
        var left = Current;
        _State = null;
        StateLeft.RaiseEach(left);
    }

    protected override void OnEnabled()
    {
        if (States.Count > 0)
            Play(States[0].Name);
    }

    protected override void OnDisabled() => _State = null;

    protected override void OnFrame()
    {
        if (_State is not { } state)
            return;
        _Time += Speed * (UsesRealTime ? App.Clock.RealDeltaTime : App.Clock.DeltaTime);
        if (state.Clip is { } clip)
            PlayClip(state, clip);
        for (int i = 0; i < Transitions.Count && ReferenceEquals(_State, state); i++)
        {
            if (!IsOpen(Transitions[i], state))
                continue;
            if (Transitions[i].Trigger is { } trigger)
                ResetTrigger(trigger);
            Play(Transitions[i].To);
            return;
        }
    }

    void PlayClip(AnimatorState state, AnimationClip clip)
    {
        float share = state.DrivenBy is { } parameter ? GetFloat(parameter) : Current.NormalizedTime;
        float time = clip.Length * (state.Loops ? Maths.Repeat(share, 1) : Maths.Clamp01(share));
        float after = _EventsRaisedUpTo;
        _EventsRaisedUpTo = time;
        clip.Sample(time);
        if (state.Loops && time < after)
        {
            clip.RaiseEvents(after, clip.Length, EventReached);
            after = BeforeStart;
        }

        clip.RaiseEvents(after, time, EventReached);
    }

    bool IsOpen(AnimatorTransition way, AnimatorState state)
    {
        bool leadsOut = way.From is null ? way.To != state.Name : way.From == state.Name;
        bool waits = way.WaitsForEnd || (way.When is null && way.Trigger is null);
        return leadsOut && (!waits || _Time >= state.Duration)
            && (way.Trigger is null || GetBool(way.Trigger)) && (way.When?.Invoke(this) ?? true);
    }

    bool IsKnown(string name)
    {
        if (!HasParameter(name))
            Log.Once(LogLevel.Warning, $"{this} has no parameter '{name}'.");
        return HasParameter(name);
    }
}

namespace Vantor.Animation;

/// <summary>A named state of an <see cref="Animator"/>.</summary>
/// <param name="Length">In seconds.</param>
/// <param name="Pose">Called in every frame of the state with the seconds since its start, up to its length.</param>
public sealed record AnimatorState(string Name, float Length = 0, Action<float>? Pose = null);

/// <summary>Runs one of its named states, and carries the parameters by which views move a model.</summary>
public sealed class Animator : Component
{
    static readonly AnimatorState _None = new("");

    float _Time;

    public event Action<AnimatorState>? StateEntered, StateLeft;

    /// <summary>The animator starts in the first one whenever it is enabled.</summary>
    public IReadOnlyList<AnimatorState> States { get; init; } = [];

    /// <summary>All parameters with their first values. Switches are 0 or 1.</summary>
    public Dictionary<string, float> Parameters { get; init; } = [];
    public float Speed { get; set; } = 1;
    public AnimatorState Current { get; private set; } = _None;

    public float GetFloat(string name) => IsKnown(name) ? Parameters[name] : 0;
    public int GetInt(string name) => (int)GetFloat(name);
    public bool GetBool(string name) => GetFloat(name) != 0;
    public void SetInt(string name, int value) => SetFloat(name, value);
    public void SetBool(string name, bool value) => SetFloat(name, value ? 1 : 0);

    public void SetFloat(string name, float value)
    {
        if (IsKnown(name))
            Parameters[name] = value;
    }

    /// <summary>Enters a state at once; restarts it if it is the current one.</summary>
    public void Play(string name)
    {
        if (States.FirstOrDefault(state => state.Name == name) is not { } next)
        {
            Log.Once(LogLevel.Error, $"{this} has no state '{name}'.");
            return;
        }

        Stop();
        Current = next;
        _Time = 0;
        next.Pose?.Invoke(0);
        StateEntered.RaiseEach(next);
    }

    /// <summary>Leaves the state and stays in none until <see cref="Play"/>.</summary>
    public void Stop()
    {
        var left = Current;
        Current = _None;
        if (left != _None)
            StateLeft.RaiseEach(left);
    }

    protected override void OnEnabled()
    {
        if (States.Count > 0)
            Play(States[0].Name);
    }

    protected override void OnDisabled() => Current = _None;

    protected override void OnFrame()
    {
        _Time += Speed * App.Clock.DeltaTime;
        Current.Pose?.Invoke(Math.Min(_Time, Current.Length));
    }

    bool IsKnown(string name)
    {
        if (Parameters.ContainsKey(name))
            return true;
        Log.Once(LogLevel.Warning, $"{this} has no parameter '{name}'.");
        return false;
    }
}

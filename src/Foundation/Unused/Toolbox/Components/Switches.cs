namespace TamberLib.Toolbox.Components;

/// <summary>
/// Blinks: every <see cref="Frequency"/> seconds it switches its own object, following the sign of a sine over game time.
/// </summary>
[UnusedByGame]
public sealed class ToggleOnAndOff : Component
{
    public float Frequency { get; init; } = 1;

    protected override void OnCreated() => Repeat(Toggling, Frequency, Frequency);

    void Toggling() => Object.Active = Math.Sin(App.Clock.GameTime * Frequency) > 0;
}

/// <summary>Switches its object off as soon as it is created.</summary>
[UnusedByGame]
public class DeactivateSceneObjectOnStart : Component
{
    protected override void OnCreated() => Object.Active = false;
}

/// <summary>Keeps another object active exactly while this component runs, or, inverted, while it does not.</summary>
[UnusedByGame]
public sealed class ActiveDependent : Component
{
    public required SceneObject Target { get; init; }
    public bool Inverse { get; init; }

    protected override void OnEnabled() => Target.Active = !Inverse;

    protected override void OnDisabled() => Target.Active = Inverse;
}

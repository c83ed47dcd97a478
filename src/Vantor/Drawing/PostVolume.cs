namespace Vantor.Drawing;

/// <summary>Changes the finished picture of all cameras, in proportion to its weight.</summary>
public sealed class PostVolume : Component
{
    public PostEffects Effects { get; set; } = new();

    /// <summary>From 0, no effect, to 1.</summary>
    public float Weight { get; set; } = 1;

    /// <summary>Higher volumes are laid over lower ones, and of equal ones the later over the earlier. The weather has -100.</summary>
    public int Priority { get; init; }

    protected override void OnEnabled()
    {
        var volumes = App.Graphics.Volumes;
        volumes.Insert(volumes.FindLastIndex(other => other.Priority <= Priority) + 1, this);
    }

    protected override void OnDisabled() => App.Graphics.Volumes.Remove(this);
}

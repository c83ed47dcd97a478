namespace Vantor.Drawing.Outdoors;

/// <summary>Something that shows on the water of whichever sea there is.</summary>
public abstract class SeaMark : Component
{
    [ThreadStatic] static List<SeaMark>? _All;

    internal static List<SeaMark> All => _All ??= [];

    /// <summary>The stretch of water that it may mark.</summary>
    internal abstract Bounds Reach { get; }

    protected override void OnEnabled() => All.Add(this);
    protected override void OnDisabled() => All.Remove(this);
}

namespace Vantor.Drawing.Outdoors;

/// <summary>Something that shows on the water of whichever sea there is.</summary>
public abstract class SeaFeature : Component
{
    [ThreadStatic] static List<SeaFeature>? _All;

    internal static List<SeaFeature> All => _All ??= [];

    /// <summary>The stretch of water that it may cover.</summary>
    internal abstract Bounds Reach { get; }

    protected override void OnEnabled() => All.Add(this);
    protected override void OnDisabled() => All.Remove(this);
}

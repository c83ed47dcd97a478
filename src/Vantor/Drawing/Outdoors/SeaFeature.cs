namespace Vantor.Drawing.Outdoors;

/// <summary>Something that shows on the water of the current sea.</summary>
public abstract class SeaFeature : Component
{
    /// <summary>The stretch of water that it may cover.</summary>
    internal abstract Bounds Reach { get; }

    protected override void OnEnabled() => App.Graphics.SeaFeatures.Add(this);
    protected override void OnDisabled() => App.Graphics.SeaFeatures.Remove(this);
}

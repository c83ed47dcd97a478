namespace Zeph.Toolbox.Components;

/// <summary>The least that a pooled component can be: it rises.</summary>
public sealed class VantorComponentPoolExampleProjectile : Component
{
    /// <summary>Metres a second.</summary>
    public float Speed { get; set; }

    protected override void OnFrame() => Transform.Position += Vector3.UnitY * Speed * App.Clock.DeltaTime;
}

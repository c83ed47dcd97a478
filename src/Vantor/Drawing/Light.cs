namespace Vantor.Drawing;

/// <summary>The sun: it shines along its object's forward axis. If there are several, the one enabled last counts.</summary>
public sealed class Light : Component
{
    /// <summary>Linear.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>The sun at noon has about 5, against 1 for the sky.</summary>
    public float Intensity { get; set; } = 5;
    public bool CastsShadows { get; set; } = true;

    public Vector3 TowardsSun => -Transform.Rotation.Forward();

    protected override void OnEnabled() => App.Graphics.Lights.Add(this);
    protected override void OnDisabled() => App.Graphics.Lights.Remove(this);
}

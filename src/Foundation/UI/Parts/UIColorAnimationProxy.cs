using Vantor.Interface;

namespace TamberLib.UI.Parts;

/// <summary>Lets an animation drive the colour of the graphic on its object.</summary>
public sealed class UIColorAnimationProxy : Component
{
    Graphic _Target = null!;

    public Color AnimatedColor { get; set; } = Color.White;

    protected override void OnCreated() => _Target = Object.Require<Graphic>();

    protected override void OnLateFrame() => _Target.Color = AnimatedColor;
}

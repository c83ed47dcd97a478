/*
 * OnCreated obtains one material by index through OwnMaterial, and each frame then writes
 * AnimatedColor to its shader property.
 */
using Vantor.Drawing;

namespace TamberLib.Toolbox.Components;

/// <summary>Lets an animation drive a colour of one material of the renderer on its object.</summary>
[UnusedByGame]
public sealed class ColorAnimationProxy : Component
{
    Material? _Material;

    public Color AnimatedColor { get; set; } = Color.White;
    public ShaderId ColorShaderId { get; init; } = "_Color";
    public int MaterialIdx { get; init; }

    protected override void OnCreated()
    {
        var renderer = Object.Require<Renderer>();
        if (MaterialIdx < 0 || MaterialIdx >= renderer.Materials.Length)
            Log.Error("Material id is outside of range");
        else
            _Material = renderer.OwnMaterial(MaterialIdx);
        // Applies the colour without waiting for the first frame. After an index error the
        // material is null, and this write and later ones do nothing.
        OnFrame();
    }

    protected override void OnFrame() => _Material?.Set(ColorShaderId, AnimatedColor);
}

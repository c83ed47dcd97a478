using Vantor.Drawing;

namespace Zeph.Models;

/// <summary>Skips draws that nobody would notice: a fleet has hundreds of turrets, barrels, radars and screws.</summary>
sealed class ModelRenderer : MeshRenderer
{
    const int ForwardPass = 0, RailingSlot = 1;

    /// <summary>
    /// In metres. Far away, parts below the first size are not drawn at all, and those below the second only in the forward pass.
    /// </summary>
    const float Tiny = 0.62f, Small = 2;

    protected override void Draw(CommandList commands, in RendererDraw draw)
    {
        var size = Mesh?.Bounds.Size ?? Vector3.Zero;
        float longest = MathF.Max(size.X, MathF.Max(size.Y, size.Z));
        if (!draw.IsFar || (draw.Slot != RailingSlot && longest >= (draw.Pass == ForwardPass ? Tiny : Small)))
            base.Draw(commands, draw);
    }
}

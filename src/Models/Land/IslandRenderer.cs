using Vantor.Drawing;

namespace Zeph.Models.Land;

/// <summary>
/// Draws the ground or the plants of an island. A nearby island uses its finest mesh, most of which is out of view and outside the fine
/// shadows, so it is drawn in patches.
/// </summary>
sealed class IslandRenderer : MeshRenderer
{
    public required IReadOnlyList<MeshPatch> Patches { get; init; }

    protected override void Draw(CommandList commands, in RendererDraw draw)
    {
        if (draw.IsFar)
        {
            base.Draw(commands, draw);
            return;
        }

        foreach (var patch in Patches)
        {
            if (draw.Frustum.Touches(patch.Bounds.Transformed(Transform.Matrix)))
                commands.DrawRange(Mesh!, patch.Range, Transform.Matrix, draw.Material, draw.Pass, Values);
        }
    }
}

namespace Vantor.Drawing;

/// <summary>Draws a mesh at its object's place, each sub-mesh with the material of its slot.</summary>
public class MeshRenderer : Renderer
{
    public Mesh? Mesh { get; set; }

    /// <summary>A lighter mesh with the same sub-meshes, for distant objects, reflections and far shadows.</summary>
    public Mesh? FarMesh { get; set; }

    public override Bounds WorldBounds => (Mesh?.Bounds ?? default).Transformed(Transform.Matrix);

    protected internal override void Draw(CommandList commands, in RendererDraw draw) =>
        commands.DrawMesh(draw.IsFar ? FarMesh ?? Mesh : Mesh, Transform.Matrix, draw.Material, draw.Slot, draw.Pass, Values);
}

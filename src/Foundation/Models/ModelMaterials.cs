using Vantor.Drawing;

namespace Zeph.Models;

/// <summary>
/// The materials that all models share; what differs between two of them is in their vertices and their renderers' values.
/// </summary>
public static class ModelMaterials
{
    public static Material Solid { get; } = MakeSolid();
    public static Material Railing { get; } = new("Railing");
    public static Material Land { get; } = new("Land");
    public static Material Foliage { get; } = new("Foliage");

    static Material MakeSolid()
    {
        var material = new Material("Solid");
        material.Set("_Openness", new Texture(1, 1, TextureFormat.R8, [255, 255], depth: 2) { Name = "Open sky" });
        return material;
    }
}

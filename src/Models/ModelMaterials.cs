using Vantor.Drawing;

namespace Zeph.Models;

/// <summary>The materials that all models share; models differ only in their vertices and their renderers' values.</summary>
public static class ModelMaterials
{
    public static Material Solid { get; } = MakeSolid();

    /// <summary>Stands in for <see cref="Solid"/> while a model is not quite opaque.</summary>
    public static Material Fading { get; } = MakeFading();
    public static Material Railing { get; } = new("Railing");
    public static Material Land { get; } = MakeLand();
    public static Material Foliage { get; } = new("Foliage");
    public static Material Ice { get; } = new("Ice");

    static Material MakeFading()
    {
        var material = Solid.Copy();
        material.Queue = RenderQueue.FirstTransparent;
        material.State = new RasterState(CullMode.Back, BlendMode.Alpha, DepthMode.Write);
        return material;
    }

    static Material MakeLand()
    {
        var material = new Material("Land");
        material.Set("_Stone", NoiseTextures.Stone);
        return material;
    }

    static Material MakeSolid()
    {
        // Not a power of two, like the grids of Occlusion, so that one compiled shader serves all models.
        const int Side = 3;
        var material = new Material("Solid");
        byte[] open = [.. Enumerable.Repeat(byte.MaxValue, Side * Side * Side)];
        material.Set("_Openness", new Texture(Side, Side, TextureFormat.R8, open, depth: Side) { Name = "Open sky" });
        return material;
    }
}

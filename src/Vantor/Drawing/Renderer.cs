namespace Vantor.Drawing;

/// <summary>One material of a renderer that is to be drawn now, with the number of its pass.</summary>
/// <param name="IsFar">The renderer is small in this picture, and may save detail.</param>
/// <param name="Frustum">What this picture covers: the frustum of the camera, of a reflection or of a shadow map.</param>
public readonly record struct RendererDraw(CameraView View, int Slot, Material Material, int Pass, bool IsFar, Frustum Frustum);

/// <summary>Something in the world that cameras cull, sort by its materials' queues and draw.</summary>
public abstract class Renderer : Component
{
    HashSet<Material>? _OwnMaterials;

    /// <summary>One for each slot, often shared with other renderers. An empty slot draws nothing.</summary>
    public Material?[] Materials { get; set; } = [];

    /// <summary>The first slot's material; setting it leaves only that slot.</summary>
    public Material? Material
    {
        get => Materials.FirstOrDefault();
        set => Materials = [value];
    }

    /// <summary>Values for this renderer alone, which override those of its materials.</summary>
    public ShaderValues Values => field ??= new OwnValues(this);
    public bool CastsShadows { get; set; } = true;

    /// <summary>Farther from the camera than this many times <see cref="Quality.DetailDistance"/>, it is not drawn.</summary>
    public float MaxDetailDistances { get; set; } = float.PositiveInfinity;

    public abstract Bounds WorldBounds { get; }

    /// <summary>The material of a slot as this renderer's own copy, which is made at the first call.</summary>
    [UnusedByGame]
    public Material? OwnMaterial(int slot = 0)
    {
        _OwnMaterials ??= [];
        if (Materials.ElementAtOrDefault(slot) is not { } material)
            return null;
        if (_OwnMaterials.Contains(material))
            return material;

        var copy = material.Copy();
        _OwnMaterials.Add(copy);
        Materials = [.. Materials];
        Materials[slot] = copy;
        return copy;
    }

    protected internal abstract void Draw(CommandList commands, in RendererDraw draw);

    protected override void OnEnabled() => App.Graphics.Renderers.Add(this);
    protected override void OnDisabled() => App.Graphics.Renderers.Remove(this);

    sealed class OwnValues(Renderer renderer) : ShaderValues
    {
        private protected override void OnNewName(ShaderId id)
        {
            var shaders = renderer.Materials.OfType<Material>().Select(material => material.Shader).Where(shader => shader.Exists);
            if (shaders.FirstOrDefault() is { } first && !shaders.Any(shader => shader.Declares(id)))
                Log.Once(LogLevel.Warning, $"{renderer}: {first.File} has no value '{id}'.");
        }
    }
}

namespace Vantor.Drawing;

/// <summary>A shader with values, and with the keywords that choose its variant.</summary>
public sealed class Material : ShaderValues
{
    static int _Count;
    int? _Queue;

    public Material(Shader shader) => (Shader, Name) = (shader, shader.Name);

    /// <param name="shader">Its path below content/Shaders, without ".glsl".</param>
    public Material(string shader) : this(Shader.Find(shader)) { }

    public Shader Shader { get; }
    public string Name { get; set; }

    /// <summary>The material's place in the <see cref="RenderQueue"/>; by default that of the shader.</summary>
    public int Queue
    {
        get => _Queue ?? Shader.Queue;
        set => _Queue = value;
    }

    /// <summary>Replaces what the shader's passes say about culling, blending and depth, except in the shadow and mirror passes.</summary>
    public RasterState? State { get; set; }

    internal HashSet<string> Keywords { get; } = [];
    internal int Number { get; } = Interlocked.Increment(ref _Count);

    /// <summary>Whether the shader declares a value of that name.</summary>
    public bool Has(ShaderId id) => Shader.Declares(id);

    public void SetKeyword(string keyword, bool on = true)
    {
        if (!on)
            Keywords.Remove(keyword);
        else if (Keywords.Add(keyword) && Shader.Exists && !Shader.Keywords.Contains(keyword))
            Log.Once(LogLevel.Warning, $"Material '{Name}': {Shader.File} has no keyword '{keyword}'.");
    }

    public Material Copy()
    {
        var copy = new Material(Shader) { Name = Name, _Queue = _Queue, State = State };
        copy.CopyFrom(this);
        copy.Keywords.UnionWith(Keywords);
        return copy;
    }

    private protected override void OnNewName(ShaderId id)
    {
        if (Shader.Exists && !Has(id))
            Log.Once(LogLevel.Warning, $"Material '{Name}': {Shader.File} has no value '{id}'.");
    }
}

using System.Collections.Concurrent;

namespace Vantor.Drawing;

/// <summary>
/// One file of content/Shaders, which holds both stages of all its passes; Include/Common.glsl explains how to write one. A missing or
/// broken shader is logged once and draws nothing; one that breaks while the game runs keeps its last good state.
/// </summary>
public sealed class Shader
{
    static readonly ConcurrentDictionary<string, Lazy<Shader>> _Loaded = new();

    readonly string _Folder;
    readonly Dictionary<(int Pass, uint Keywords), ShaderVariant> _Variants = [];
    ShaderSource _Source;
    ShaderSource _LastRead;
    bool _FailedToCompile;

    internal Shader(string folder, string name)
    {
        _Folder = folder;
        Name = name;
        _Source = ShaderSource.Read(folder, name + ".glsl");
        _LastRead = _Source;
    }

    public string Name { get; }

    /// <summary>False when the file is missing or cannot be parsed.</summary>
    public bool Exists => _Source.Fault is null;

    /// <summary>Whether something could not be drawn because of it.</summary>
    public bool IsBroken => !Exists || _FailedToCompile;
    public IReadOnlyList<ShaderPass> Passes => _Source.Passes;
    public IReadOnlyList<string> Keywords => _Source.Keywords;
    public int Queue => _Source.Queue;

    internal string File => $"content/Shaders/{Name}.glsl";
    static string Folder => Path.Combine(ContentFiles.Shipped.Root, "Shaders");

    /// <param name="name">Its path below content/Shaders, without ".glsl".</param>
    public static Shader Find(string name)
    {
        var shader = _Loaded.GetOrAdd(name, static name => new Lazy<Shader>(() => new Shader(Folder, name))).Value;
        if (shader._Source.Fault is { } fault)
            Log.Once(LogLevel.Error, fault);
        return shader;
    }

    public bool Declares(ShaderId id) => _Source.Uniforms.Contains(id.Name);

    /// <summary>The number of the pass with that name, or -1.</summary>
    public int FindPass(string name)
    {
        var passes = _Source.Passes;
        for (int i = 0; i < passes.Count; i++)
            if (passes[i].Name == name)
                return i;
        return -1;
    }

    internal static void ReloadSaved()
    {
        foreach (var (_, shader) in _Loaded)
            shader.Value.ReloadIfSaved();
    }

    internal void ReloadIfSaved()
    {
        if (_LastRead.LastSave() == _LastRead.SavedAt)
            return;
        _LastRead = ShaderSource.Read(_Folder, Name + ".glsl");
        if (_LastRead.Fault is { } fault)
            Log.Error(fault);
        else
            _Source = _LastRead;
    }

    /// <summary>The program for a pass under the keywords of a material and the global ones; null when it does not compile.</summary>
    internal ShaderProgram? GetProgram(Gpu gpu, int pass, HashSet<string> own, HashSet<string> global)
    {
        var keywords = _Source.Keywords;
        uint mask = 0;
        for (int i = 0; i < keywords.Count; i++)
            if (own.Contains(keywords[i]) || global.Contains(keywords[i]))
                mask |= 1u << i;

        var variant = _Variants.GetValueOrDefault((pass, mask));
        if (variant.Source == _Source && variant.Gpu == gpu)
            return variant.Program;

        var before = variant.Gpu == gpu ? variant.Program : null;
        var compiled = ShaderProgram.Compile(gpu, _Source, _Source.Passes[pass], mask);
        if (compiled is not null)
            before?.Discard();
        var program = compiled ?? before;
        _Variants[(pass, mask)] = new ShaderVariant(gpu, _Source, program);
        _FailedToCompile |= program is null;
        return program;
    }

    readonly record struct ShaderVariant(Gpu Gpu, ShaderSource Source, ShaderProgram? Program);
}

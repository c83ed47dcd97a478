namespace Vantor.Drawing;

/// <summary>
/// Shaders that are compiled together, before anything is drawn with them. Each is a name with keywords, as in "Post/Film LENS". Keywords
/// of effects that the graphics level leaves out are skipped.
/// </summary>
[ContentKind]
public sealed class ShaderVariantCollection : DataAsset
{
    const string UnderWater = "UNDER_WATER";

    /// <summary>The keywords that apply to all materials of a camera's picture, if the graphics level has them.</summary>
    static readonly string[] _Everywhere = ["SHADOWS", "SOFT_EDGES"];

    public required string[] Variants { get; init; }

    public override void OnLoaded()
    {
        foreach (string variant in Variants)
        {
            var (shader, keywords) = Read(variant);
            if (!shader.Exists)
                throw new PlainException($"there is no shader '{shader.Name}'");
            if (keywords.Except(shader.Keywords).FirstOrDefault() is { } unknown)
                throw new PlainException($"{shader.File} has no keyword '{unknown}'");
        }
    }

    public void WarmUp() => Array.ForEach(Variants, variant => WarmUp(variant, Graphics.Current.Quality));

    /// <summary>
    /// Compiles one of them as the quality level needs it, and draws a speck with it, since many drivers finish a program only then.
    /// Software rendering does so again for each kind of texture, which a speck cannot prepare.
    /// </summary>
    /// <returns>Whether anything was left to compile.</returns>
    public static bool WarmUp(string variant, Quality quality)
    {
        if (App.Current.Window is not { Gpu: var gpu })
            return false;
        int before = gpu.ProgramsCompiled;
        Graphics.Current.DrawNow(commands => Draw(commands, variant, quality));
        return gpu.ProgramsCompiled > before;
    }

    static (Shader Shader, string[] Keywords) Read(string variant) =>
        variant.Split(' ') is [var name, .. var keywords] ? (Shader.Find(name), keywords) : throw new PlainException("a variant is empty");

    static void Draw(CommandList commands, string variant, Quality quality)
    {
        var (shader, keywords) = Read(variant);
        bool isUnderWater = keywords.Contains(UnderWater);
        commands.SetKeyword(UnderWater, isUnderWater);
        foreach (string keyword in _Everywhere)
            commands.SetKeyword(keyword, quality.Uses(keyword));

        var material = new Material(shader);
        foreach (string keyword in keywords.Where(quality.Uses).Where(keyword => keyword != UnderWater))
            material.SetKeyword(keyword);

        for (int pass = 0; pass < shader.Passes.Count; pass++)
        {
            string name = shader.Passes[pass].Name;
            if ((name == ShaderPass.Shadow && !quality.Uses("SHADOWS")) || (name == ShaderPass.Mirror && (isUnderWater || !quality.Mirror)))
                continue;
            commands.Compile(material, pass);
            if (App.Current.Window!.Gpu.IsSoftware)
                continue;
            commands.SetTarget(name == ShaderPass.Shadow ? Speck.OfDepth : Speck.OfLight);
            commands.DrawMesh(Meshes.Cube, default, material, pass: pass);
        }
    }

    /// <summary>Drivers compile for a target's format, so the targets have the formats of the world's picture and of its shadows.</summary>
    static class Speck
    {
        const int Size = 4;

        public static readonly RenderTarget
            OfLight = new(Size, Size, TextureFormat.RgbaHalf, withDepth: true) { Name = "Speck" },
            OfDepth = new(Size, Size, TextureFormat.Depth, filter: TextureFilter.Compare) { Name = "Speck of depth" };
    }
}

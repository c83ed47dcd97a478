using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Vantor.Drawing;

/// <summary>One "#pragma pass" line. A shadow pass runs its fragment stage only when it says "clip".</summary>
public sealed record ShaderPass(string Name, RasterState State, bool Clips)
{
    /// <summary>What a camera sees.</summary>
    public const string Forward = "Forward";

    /// <summary>What the sun sees.</summary>
    public const string Shadow = "Shadow";

    /// <summary>What the sea mirrors.</summary>
    public const string Mirror = "Mirror";
}

/// <summary>A shader's text with its includes inserted, and the settings of its "#pragma" lines.</summary>
sealed partial class ShaderSource
{
    readonly StringBuilder _Text = new();
    readonly string _Folder;

    ShaderSource(string folder) => _Folder = folder;

    public string Text { get; private set; } = "";

    /// <summary>Paths below the folder, in the order of the numbers that "#line" gives them.</summary>
    public List<string> Files { get; } = [];
    public List<ShaderPass> Passes { get; } = [];
    /// <summary>
    /// The position of a keyword is its bit in the masks of Shader and ShaderProgram, so the order
    /// matters.
    /// </summary>
    public List<string> Keywords { get; } = [];
    public HashSet<string> Uniforms { get; } = [];
    public int Queue { get; private set; } = RenderQueue.Opaque;

    /// <summary>What is wrong with the text, with file and line; null when it could be read.</summary>
    public string? Fault { get; private set; }
    /// <summary>
    /// The newest save time among all files when they were read; Shader.ReloadIfSaved compares it
    /// with LastSave to notice a change.
    /// </summary>
    public DateTime SavedAt { get; private set; }

    public static ShaderSource Read(string folder, string file)
    {
        var source = new ShaderSource(folder);
        source.Include(file, $"There is no shader content/Shaders/{file}.");
        source.SavedAt = source.LastSave();
        source.Text = source._Text.ToString();
        // A text without a readable pass line still gets one pass, with default state.
        if (source.Passes.Count == 0)
            source.Passes.Add(new ShaderPass(ShaderPass.Forward, default, false));
        // Line comments go first so that disabled declarations do not count. Brackets go next so
        // that their commas do not split names: "uniform vec3 _A = vec3(1, 2, 3), _B;" becomes "_A
        // = vec3, _B" and yields _A and _B.
        foreach (Match declaration in UniformDeclaration().Matches(Comment().Replace(source.Text, "")))
        foreach (Match name in DeclaredName().Matches(Brackets().Replace(declaration.Groups[1].Value, "")))
            source.Uniforms.Add(name.Groups[1].Value);
        return source;
    }

    /// <summary>
    /// Files is never empty here, because Include lists the first file before it tries to read it.
    /// A missing file gives a date in 1601, so creating it later is noticed as a change.
    /// </summary>
    public DateTime LastSave() => Files.Max(file => File.GetLastWriteTimeUtc(Path.Combine(_Folder, file)));

    /// <summary>The first complaint of a compiler's log, with the file's name in place of its number.</summary>
    public string Explain(string log)
    {
        var lines = log.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        string first = lines.FirstOrDefault(line => line.Contains("error", StringComparison.OrdinalIgnoreCase)) ?? log.Trim();
        var place = CompilerPlace().Match(first);
        if (!place.Success)
            return $"content/Shaders/{Files[0]}: {first}";
        int file = Math.Min(int.Parse(place.Groups[1].Value), Files.Count - 1);
        return $"content/Shaders/{Files[file]}:{place.Groups[2].Value}: {first[place.Length..]}";
    }

    void Include(string file, string whenMissing)
    {
        // Each file is inserted once, which also ends circles of includes.
        if (Files.Contains(file))
            return;
        int number = Files.Count;
        // Listed before it is read, so its index matches the "#line" number and LastSave watches
        // it even when it is missing.
        Files.Add(file);
        string[] lines;
        try
        {
            lines = File.ReadAllLines(Path.Combine(_Folder, file));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Fault ??= exception is FileNotFoundException or DirectoryNotFoundException ? whenMissing : exception.Message;
            return;
        }

        _Text.Append($"#line 1 {number}\n");
        for (int i = 0; i < lines.Length; i++)
        {
            string place = $"content/Shaders/{file}:{i + 1}";
            // Only a "#" in the first column is looked at; indented directives go to the compiler
            // as they are.
            var words = lines[i].StartsWith('#') ? lines[i].Split(' ', StringSplitOptions.RemoveEmptyEntries) : [];
            if (words is ["#include", var included])
            {
                Include(included.Trim('"'), $"{place}: there is no file {included} to include.");
                _Text.Append($"#line {i + 2} {number}\n");
            }
            else if (words is ["#pragma", ..])
            {
                if (!ReadPragma(words[1..]))
                    Fault ??= $"{place}: cannot read '{lines[i]}'.";
                _Text.Append('\n');
            }
            else
                _Text.Append(lines[i]).Append('\n');
        }
    }

    bool ReadPragma(string[] words)
    {
        switch (words)
        {
            case ["keywords", .. var keywords]:
                // Except drops repeats, within the line too, and ToArray finishes reading Keywords
                // before AddRange changes it.
                Keywords.AddRange(keywords.Except(Keywords).ToArray());
                // The mask is a uint with one bit for each keyword, hence at most 32.
                return Keywords.Count <= 32;
            case ["queue", var queue]:
                Queue = queue switch
                {
                    "Opaque" => RenderQueue.Opaque,
                    "Cutout" => RenderQueue.Cutout,
                    "Transparent" => RenderQueue.Transparent,
                    "Overlay" => RenderQueue.Overlay,
                    _ => int.TryParse(queue, out int number) ? number : -1,
                };
                return Queue >= 0;
            case ["pass", var name, .. var options]:
                return ReadPass(name, options);
            default:
                return false;
        }
    }

    bool ReadPass(string name, string[] options)
    {
        // Shadow passes start with a depth offset of 2, which an "offset=" option replaces.
        var state = new RasterState { DepthOffset = name == ShaderPass.Shadow ? 2 : 0 };
        foreach (string option in options.Where(option => option != "clip"))
        {
            RasterState? changed = option.Split('=') switch
            {
                ["cull", var text] when Enum.TryParse(text, true, out CullMode cull) => state with { Cull = cull },
                ["blend", var text] when Enum.TryParse(text, true, out BlendMode blend) => state with { Blend = blend },
                ["depth", var text] when Enum.TryParse(text, true, out DepthMode depth) => state with { Depth = depth },
                ["offset", var text] when float.TryParse(text, CultureInfo.InvariantCulture, out float by) =>
                    state with { DepthOffset = by },
                _ => null,
            };
            // One unreadable option rejects the whole line, and the pass is not added.
            if (changed is null)
                return false;
            state = changed.Value;
        }

        // "Shadow offset=1.5 clip" gives a depth offset of 1.5 and Clips true; "clip" was skipped
        // above because it is no raster state.
        Passes.Add(new ShaderPass(name, state, options.Contains("clip")));
        return true;
    }

    [GeneratedRegex(@"//.*")]
    private static partial Regex Comment();

    [GeneratedRegex(@"\buniform\s+\w+\s+([^;]+);")]
    private static partial Regex UniformDeclaration();

    [GeneratedRegex(@"\([^)]*\)")]
    private static partial Regex Brackets();

    [GeneratedRegex(@"(?:^|,)\s*(\w+)")]
    private static partial Regex DeclaredName();

    /// <summary>Drivers write "0:12(3): ", "0(12) : " or "ERROR: 0:12: ".</summary>
    [GeneratedRegex(@"^(?:ERROR: )?(\d+)[:(](\d+)[^:]*:\s*")]
    private static partial Regex CompilerPlace();
}

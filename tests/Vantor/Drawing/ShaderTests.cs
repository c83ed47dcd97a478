/*
 * Checks how shader files are read, reloaded and reported when broken, using small .glsl files in
 * a temporary folder. Save writes a file there, and a Shader or ShaderSource reads it back by
 * name. A test changes a shader by saving it again and calling ReloadIfSaved. Messages are
 * compared word for word through _Log, and they name files below content/Shaders although the
 * files lie in the temporary folder.
 */
using Vantor.Drawing;

namespace Vantor.Tests.Drawing;

public sealed class ShaderTests : IDisposable
{
    readonly string _Folder = Directory.CreateTempSubdirectory().FullName;
    readonly StrictLog _Log = new();
    int _Saves;

    public void Dispose()
    {
        _Log.Dispose();
        Directory.Delete(_Folder, recursive: true);
    }

    [Fact]
    public void Reads_passes_keywords_and_values_through_includes()
    {
        // The two files include each other, so reading must take each only once to come to an end.
        // _Gone stands in a comment and must not count as a value.
        Save("Shared", "#include \"Paint.glsl\"\n#pragma keywords WET\n"
            + "uniform vec3 _A = vec3(1.0, 2.0, 3.0), _B[4]; // uniform float _Gone;");
        Save("Paint", "#pragma pass Forward cull=off blend=add depth=test\n#pragma pass Shadow\n"
            + "#pragma queue Overlay\n#include \"Shared.glsl\"");
        var shader = new Shader(_Folder, "Paint");

        Assert.Equal(new RasterState(CullMode.Off, BlendMode.Add, DepthMode.Test), shader.Passes[0].State);
        Assert.Equal((1, RenderQueue.Overlay), (shader.FindPass("Shadow"), shader.Queue));

        var material = new Material(shader);
        // _Gone is set twice but may warn only once. _A and _B share one declaration, and both
        // must be known.
        foreach (string name in (string[])["_A", "_B", "_Gone", "_Gone"])
            material.Set(name, 1);
        material.SetKeyword("WET");
        material.SetKeyword("DRY");
        Assert.Equal(
            ["Material 'Paint': content/Shaders/Paint.glsl has no value '_Gone'.",
                "Material 'Paint': content/Shaders/Paint.glsl has no keyword 'DRY'."],
            _Log.Warnings);
    }

    [Theory]
    [InlineData("\n#include \"Gone.glsl\"", "content/Shaders/Paint.glsl:2: there is no file \"Gone.glsl\" to include.")]
    [InlineData("#pragma pass Forward blend=soft", "content/Shaders/Paint.glsl:1: cannot read '#pragma pass Forward blend=soft'.")]
    public void A_shader_that_is_saved_broken_says_where_and_keeps_its_last_good_state(string text, string fault)
    {
        Save("Paint", "uniform float _Old;");
        var shader = new Shader(_Folder, "Paint");
        Save("Paint", text);
        // The broken text is saved once and checked for twice, so its error may be logged only
        // once. The shader keeps the values it had before.
        shader.ReloadIfSaved();
        shader.ReloadIfSaved();
        Assert.Equal([fault], _Log.Errors);
        Assert.True(shader.Exists && shader.Declares("_Old"));

        Save("Paint", "uniform float _New;");
        shader.ReloadIfSaved();
        Assert.True(shader.Declares("_New"));
    }

    /// <summary>
    /// Three ways in which compilers write a place: here 1 is the number of the file and 7 the
    /// line. Paint is file 0 and the included Shared is file 1. Only the first error is kept, and a
    /// warning before it is passed over.
    /// </summary>
    [Theory]
    [InlineData("1:7(12): error: `x' undeclared\n1:8(1): error: more", "error: `x' undeclared")]
    [InlineData("1(7) : error C1008: undefined variable", "error C1008: undefined variable")]
    [InlineData("WARNING: 0:1: idle\nERROR: 1:7: 'x' : undeclared", "'x' : undeclared")]
    public void A_compilers_complaint_becomes_one_line_with_the_file(string log, string complaint)
    {
        Save("Shared", "");
        Save("Paint", "#include \"Shared.glsl\"");
        Assert.Equal("content/Shaders/Shared.glsl:7: " + complaint, ShaderSource.Read(_Folder, "Paint.glsl").Explain(log));
    }

    [Fact]
    public void A_missing_shader_logs_one_line_and_draws_nothing()
    {
        var commands = new CommandList();
        // Two materials ask for the same missing shader, and only one error may come of it.
        for (int i = 0; i < 2; i++)
        {
            var material = new Material("Nowhere");
            material.Set("_Color", Color.White);
            commands.DrawMesh(Meshes.Cube, Matrix4x4.Identity, material);
        }

        Assert.Equal("There is no shader content/Shaders/Nowhere.glsl.", Assert.Single(_Log.Errors));
        Assert.Equal(0, commands.Counters.DrawCalls);
    }

    /// <summary>
    /// Gives each save a write time one day after the previous one. Saves in quick succession could
    /// otherwise carry the same time, and ReloadIfSaved would miss the change.
    /// </summary>
    void Save(string name, string text)
    {
        string file = Path.Combine(_Folder, name + ".glsl");
        File.WriteAllText(file, text);
        File.SetLastWriteTimeUtc(file, DateTime.UnixEpoch.AddDays(++_Saves));
    }
}

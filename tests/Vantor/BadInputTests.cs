/*
 * Runs mistakes in names, content files and registrations inside a live App and compares the
 * logged text word for word. A row of the theory picks an action from _Slips by its key; the test
 * writes faulty charts into a temporary content folder, hands the action to a Slipping component
 * and steps the app. The messages quote fields, types and choices, so the file texts, the members
 * of Chart and the expected lines have to change together.
 */
using Vantor.Drawing;
using Vantor.Entities;

namespace Vantor.Tests;

/// <summary>Each mistake is repeated in every frame; it must log one line that names object and place, and stop nothing else.</summary>
public sealed class BadInputTests
{
    /// <summary>
    /// Attributes cannot hold delegates, so the rows name these actions by key. As lambdas they do
    /// nothing until OnFrame calls them.
    /// </summary>
    static readonly Dictionary<string, Action> _Slips = new()
    {
        ["value of a material"] = () => new Material("Lit").Set("_Colour", 1),
        ["value of a renderer"] = () => new SceneObject("Hull").Add(new MeshRenderer { Material = new("Lit") }).Values.Set("_Colour", 1),
        ["missing resource"] = () => Resources.Require<Chart>("Charts/atlantis"),
        ["unknown name"] = () => Resources.Load<Chart>("Charts/misspelt"),
        ["wrong type"] = () => Resources.Load<Chart>("Charts/mistyped"),
        ["wrong type in a record"] = () => Resources.Load<Chart>("Charts/sounded"),
        ["unknown choice"] = () => Resources.Load<Chart>("Charts/mischosen"),
        ["name given twice"] = () => Resources.Load<Chart>("Charts/repeated"),
        ["template"] = () => Resources.Load<SceneObject>("Tests/Lighthouse"),
        ["system"] = () => FrameTable.Parse("TransformSystem", "content/Frame.txt").ReportUnlisted([typeof(TransformSystem), typeof(Tide)]),
    };

    [Theory]
    [InlineData("value of a material", "Material 'Lit': content/Shaders/Lit.glsl has no value '_Colour'.")]
    [InlineData("value of a renderer", "MeshRenderer on 'Hull': content/Shaders/Lit.glsl has no value '_Colour'.")]
    [InlineData("missing resource", "OnFrame of Slipping on 'Deck': content/Charts/atlantis: there is no such Chart.")]
    [InlineData("unknown name", "content/Charts/misspelt.json: line 2, dept: Chart has no such field")]
    [InlineData("wrong type", "content/Charts/mistyped.json: line 2, depth: expected a number")]
    [InlineData("wrong type in a record", "content/Charts/sounded.json: line 2, shoal.depth: expected a number")]
    [InlineData("unknown choice", "content/Charts/mischosen.json: line 2, ground: not a valid Ground (Mud, Sand)")]
    [InlineData("name given twice", "content/Charts/repeated.json: line 2, depth: depth is given twice")]
    [InlineData("template", "Template 'Tests/Lighthouse': There is no template 'Tests/Lamp'.")]
    [InlineData("system", "content/Frame.txt has no line for Tide, so it never runs.")]
    public void A_mistake_logs_one_clear_line_and_the_frame_goes_on(string slip, string line)
    {
        // Disposal runs in reverse: the app goes before the folder it reads from, and the log is
        // captured until the end.
        using var log = Log.Capture();
        using var folder = DataFolder.Temporary();
        // Every row gets all five files but loads at most one, so a faulty file that nobody asks
        // for must not log anything.
        SafeFile.WriteText($"{folder.Path}/Charts/misspelt.json", "{ \"kind\": \"TestChart\",\n \"dept\": 1 }");
        SafeFile.WriteText($"{folder.Path}/Charts/mistyped.json", "{ \"kind\": \"TestChart\",\n \"depth\": \"deep\" }");
        SafeFile.WriteText($"{folder.Path}/Charts/sounded.json", "{ \"kind\": \"TestChart\",\n \"shoal\": { \"depth\": \"deep\" } }");
        SafeFile.WriteText($"{folder.Path}/Charts/mischosen.json", "{ \"kind\": \"TestChart\",\n \"ground\": \"Rock\" }");
        SafeFile.WriteText($"{folder.Path}/Charts/repeated.json", "{ \"kind\": \"TestChart\",\n \"depth\": 1, \"depth\": 2 }");
        using var app = new App(new AppOptions { Content = new ContentFiles(folder.Path) });
        new SceneObject("Deck").Add(new Slipping(_Slips[slip]));
        int frames = 0;
        app.Frame += () => frames++;

        // Three frames with one log entry show that the repeats are silenced, and the count of 3
        // that Frame is still raised after the failure.
        app.Step(3);
        Assert.Equal(line, Assert.Single(log.Entries).ToString());
        Assert.Equal(3, frames);
    }

    /// <summary>
    /// No template named Tests/Lamp is declared here, so the failure arises while Lighthouse is
    /// being built.
    /// </summary>
    [Template("Tests/Lighthouse")]
    static SceneObject Lighthouse() => Templates.Get("Tests/Lamp").Instantiate(new SceneObject("Lighthouse")).Root;

    [ContentKind("TestChart")]
    public sealed class Chart : DataAsset
    {
        public float Depth { get; init; }
        public Ground? Ground { get; init; }
        public Shoal? Shoal { get; init; }
    }

    public sealed record Shoal(float Depth);

    public enum Ground { Mud, Sand }

    /// <summary>
    /// Left out of the frame table's text, which lists TransformSystem only.
    /// </summary>
    sealed class Tide : EntitySystem;

    sealed class Slipping(Action slip) : Component
    {
        protected override void OnFrame() => slip();
    }
}

/*
 * Checks two tools of TamberLib: the callback-driven task queue and the generator that writes a
 * class file. The queue test plays both sides, because its steps do nothing when run and the test
 * itself raises their completion or failure. The generator test writes into a temporary folder and
 * compares the whole text of the file.
 */
using Quill.CodeGeneration;
using TamberLib.TaskQueueLib;

namespace TamberLib;

public sealed class LibraryToolTests
{
    [Fact]
    public void The_shared_librarys_queue_stops_at_a_failure_and_goes_on_behind_it()
    {
        List<string> said = [];
        Step first = new("first"), second = new("second");
        var queue = new TaskQueue
        {
            OnBeforeTaskStart = task => said.Add("start " + task),
            OnQueueFailed = (task, _) => said.Add("failed " + task),
            OnQueueComplete = () => said.Add("done"),
        };
        queue.AddTask(first);
        queue.AddTask(second);

        queue.RunQueue();
        // The failure halts the queue. The second RunQueue goes on with the step behind the failed
        // one instead of repeating it.
        first.OnFailed(first, new IOException());
        Assert.Equal(["start first", "failed first"], said);
        queue.RunQueue();
        second.OnComplete(second);
        Assert.Equal(["start second", "done"], said[2..]);
    }

    /// <summary>
    /// With null the using line, namespace, base class and "abstract" all drop out, which leaves
    /// two spaces after "public".
    /// </summary>
    [Theory]
    [InlineData(null, "\npublic  class Foo {\n\n}")]
    [InlineData("Sea", "using Sea;\n\nnamespace Sea {\n\npublic abstract class Foo : Sea {\n\n}}")]
    public void A_generator_writes_one_class(string? name, string expected)
    {
        using var folder = DataFolder.Temporary();
        new Generator(folder.Path + "/", name).Generate();

        // The expected text takes the platform's line endings, because the file is compared
        // character by character.
        Assert.Equal(expected.ReplaceLineEndings(), File.ReadAllText(folder.PathOf("Foo.cs")));
    }

    sealed class Step(string name) : Task
    {
        public override void Run() { }
        public override string ToString() => name;
    }

    sealed class Generator(string folder, string? name) : CodeGenerator
    {
        public override string? Namespace => name;
        public override string ClassName => "Foo";
        public override string? Inherits => name;
        public override string GenerationPath => folder;
        public override string[]? Namespaces => name is null ? null : [name];
        public override bool Abstract => name is not null;
    }
}

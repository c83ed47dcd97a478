using System.Text;

namespace Vantor.Tests;

public sealed class FileTests : IDisposable
{
    readonly DataFolder _Folder = DataFolder.Temporary();

    public interface IMount;

    public void Dispose() => _Folder.Dispose();

    [Fact]
    public void A_write_that_breaks_off_leaves_the_old_file()
    {
        string path = _Folder.PathOf("save");
        SafeFile.WriteText(path, "old");
        Assert.Throws<IOException>(() => SafeFile.Write(path, stream =>
        {
            stream.Write("ne"u8);
            throw new IOException("disk full");
        }));
        Assert.Equal("old", File.ReadAllText(path));
    }

    [Theory]
    [InlineData("../up")]
    [InlineData("..")]
    [InlineData("/etc/passwd")]
    [InlineData("a\\b")]
    public void Names_are_never_paths(string name) => Assert.Throws<ArgumentException>(() => _Folder.PathOf(name));

    [Fact]
    public void A_folder_in_use_is_distinguished_from_one_that_cannot_be_written()
    {
        File.WriteAllText(_Folder.PathOf("file"), "");
        Assert.True(Assert.Throws<DataFolderException>(() => new DataFolder(_Folder.Path)).IsInUse);
        Assert.False(Assert.Throws<DataFolderException>(() => new DataFolder(_Folder.PathOf("file"))).IsInUse);
    }

    [Fact]
    public void A_folder_whose_lock_is_held_for_a_moment_can_be_used_all_the_same()
    {
        string path = _Folder.PathOf("data");
        new DataFolder(path).Dispose();
        var held = new FileStream(Path.Combine(path, ".lock"), FileMode.Open, FileAccess.Read, FileShare.None);
        using var release = new Timer(_ => held.Dispose(), null, dueTime: 200, period: Timeout.Infinite);

        new DataFolder(path).Dispose();
    }

    [Fact]
    public void Preferences_survive_a_restart_and_a_damaged_file()
    {
        using var log = new StrictLog();
        string path = _Folder.PathOf("preferences.json");
        File.WriteAllText(path, "{ half");
        var first = new Preferences(path);
        first.SetInt("", 7);
        first.SetFloat("volume", 0.25f);
        first.Flush();

        var second = new Preferences(path);
        Assert.Equal((7, 0.25f, null), (second.GetInt(""), second.GetFloat("volume"), second.GetString("missing")));
        Assert.Contains(path, Assert.Single(log.Errors));

        File.WriteAllText(path, "{ quarter");
        Assert.Null(Preferences.LoadOrEmpty(path).GetString("volume"));
        Assert.Single(log.Errors);
        Assert.Null(new Preferences(path).GetString("volume"));
        Assert.Equal(2, log.Errors.Count);
        Assert.Equal(["{ half", "{ quarter"], new[] { 1, 2 }.Select(number =>
            File.ReadAllText(_Folder.PathOf($"preferences.damaged-{number}.json"))));
    }

    [Fact]
    public void A_log_that_cannot_be_written_stops_nothing()
    {
        string path = _Folder.PathOf(LogFile.Name);
        Directory.CreateDirectory(path);
        using var said = Log.Capture();
        using var log = new LogFile(path);
        Assert.Contains(path, Assert.Single(said.Warnings));
    }

    [Fact]
    public void A_file_that_is_held_for_a_moment_is_read_all_the_same()
    {
        string path = _Folder.PathOf("Settings");
        var held = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.None);
        held.Write("calm"u8);
        using var release = new Timer(_ => held.Dispose(), null, dueTime: 200, period: Timeout.Infinite);

        Assert.Equal("calm", SafeFile.Retry(() => File.ReadAllText(path)));
    }

    [Fact]
    public void A_value_that_changes_all_the_time_reaches_the_disk_only_with_others()
    {
        string path = _Folder.PathOf(Preferences.FileName);
        var preferences = new Preferences(path);
        int ticks = 0;
        preferences.Flushing += () => preferences.SetInt("ticks", ++ticks);

        preferences.Flush();
        Assert.False(File.Exists(path));

        preferences.SetInt("volume", 1);
        preferences.Flush();
        Assert.Equal(1, new Preferences(path).GetInt("ticks"));
    }

    [Fact]
    public void A_disk_that_refuses_the_preferences_is_reported_once_until_it_accepts_them()
    {
        using var log = new StrictLog();
        string path = _Folder.PathOf(Preferences.FileName);
        var preferences = new Preferences(path);
        for (int round = 1; round <= 2; round++)
        {
            Directory.CreateDirectory(path);
            preferences.SetInt("round", round);
            Assert.Equal([false, false], new[] { preferences.Flush(), preferences.Flush() });
            Assert.Equal(round, log.Errors.Count);

            Directory.Delete(path);
            Assert.True(preferences.Flush());
            Assert.Equal(round, new Preferences(path).GetInt("round"));
            File.Delete(path);
        }
    }

    [Fact]
    public void Content_is_read_into_the_class_of_its_kind()
    {
        const string ByteOrderMark = "\uFEFF";
        var boat = Content(ByteOrderMark + """
            { // a comment
              "size": [1, 2, 3], "paint": "#FF000080", "power": [[0, 0], [2, 1]],
              "mounts": [{ "barrels": 2, "kind": "TestGun" }], "kind": "TestBoat",
            }
            """).Read<Boat>("boat");

        Assert.Equal(("boat", new Vector3(1, 2, 3), 0x800000FF, 0.5f),
            (boat.AssetName, boat.Size, boat.Paint.Pack(), boat.Power!.Evaluate(1)));
        Assert.Equal([new Gun(2)], boat.Mounts);
    }

    [Theory]
    [InlineData("{ }", "\"kind\" is missing")]
    [InlineData("""{ "kind": "System.Diagnostics.Process" }""", "unknown kind 'System.Diagnostics.Process'")]
    [InlineData("{ \"kind\": \"TestBoat\",\n\"sise\": 1 }", "line 2, sise")]
    [InlineData("""{ "kind": "TestBoat", "size": [1, 2] }""", "size: expected 3 numbers")]
    [InlineData("""{ "kind": "TestBoat", "mounts": [{ "kind": "TestBoat" }] }""", "mounts[0]: 'TestBoat' is not a kind of IMount")]
    [InlineData("""{ "kind": "TestBoat", """, "line 1")]
    [InlineData("""{ "kind": "TestGun", "barrels": 2 }""", "holds a Gun, not a Boat")]
    [InlineData("""{ "kind": "TestBoat" } // für Anfänger""", "not saved as UTF-8")]
    public void A_broken_file_is_named_with_the_place(string text, string expected)
    {
        string message = Assert.Throws<ContentException>(() => Content(text, Encoding.Latin1).Read<Boat>("boat")).Message;
        Assert.StartsWith("content/boat.json: ", message);
        Assert.Contains(expected, message);
        Assert.DoesNotContain('\n', message);
    }

    [Fact]
    public void A_text_that_is_not_saved_as_UTF_8_is_reported()
    {
        var exception = Assert.Throws<ContentException>(() => Content("für Anfänger", Encoding.Latin1).ReadText("boat.json"));
        Assert.Equal("content/boat.json: not saved as UTF-8", exception.Message);
    }

    [Fact]
    public void No_content_path_leads_out_of_its_folder()
    {
        Content("{ }");
        Assert.Null(new ContentFiles(Directory.CreateDirectory(_Folder.PathOf("inner")).FullName).Find("../boat.json"));
    }

    [Fact]
    public void A_lack_of_memory_is_no_mistake_in_the_file() =>
        Assert.Throws<OutOfMemoryException>(() => Content("""{ "kind": "TestWreck" }""").Read("boat"));

    [Fact]
    public void Files_that_an_older_pack_has_left_in_the_folder_are_not_read()
    {
        File.WriteAllText(_Folder.PathOf("raft.json"), "{ }");
        Assert.Equal(["boat", "raft"], Content("{ }").List(""));

        File.WriteAllLines(_Folder.PathOf(ContentFiles.PackedFiles), ["boat.json"]);

        Assert.Equal(["boat"], Content("{ }").List(""));
        Assert.Null(Content("{ }").Find("raft.json"));
    }

    [Fact]
    public void A_pack_of_which_only_a_part_was_unpacked_names_a_missing_file()
    {
        string folder = Directory.CreateDirectory(_Folder.PathOf("content")).FullName;
        Assert.Null(new ContentFiles(folder).FindMissing());

        File.WriteAllLines(Path.Combine(folder, ContentFiles.PackedFiles), ["packed.txt", "../saves.dll"]);
        Assert.Equal("saves.dll", new ContentFiles(folder).FindMissing());

        File.WriteAllText(_Folder.PathOf("saves.dll"), "");
        Assert.Null(new ContentFiles(folder).FindMissing());
    }

    ContentFiles Content(string boat, Encoding? encoding = null)
    {
        File.WriteAllText(_Folder.PathOf("boat.json"), boat, encoding ?? new UTF8Encoding());
        return new ContentFiles(_Folder.Path);
    }

    [ContentKind("TestGun")]
    public sealed record Gun(int Barrels) : IMount;

    [ContentKind("TestBoat")]
    public sealed class Boat : DataAsset
    {
        public Vector3 Size { get; init; }
        public Color Paint { get; init; }
        public Curve? Power { get; init; }
        public IReadOnlyList<IMount> Mounts { get; init; } = [];
    }

    [ContentKind("TestWreck")]
    public sealed class Wreck : DataAsset
    {
        public override void OnLoaded() => throw new OutOfMemoryException();
    }
}

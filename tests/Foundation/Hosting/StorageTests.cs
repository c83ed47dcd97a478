/*
 * Checks what survives in storage: single values, player settings and configuration records. Most
 * tests write through a storage, or put a file straight into the app's data folder to imitate
 * damage, and then read back and count the logged errors. The settings tests go through
 * StartSettings, which builds a fresh service over the same storage, so a second call behaves like
 * the next start of the game. The record tests open a second app whose content folder is the first
 * app's data folder, which lets them inspect and forge the files that the configuration storage
 * uses.
 */
using MessagePack;
using Quill.Configs;
using Quill.Hosting;
using Quill.Settings;
using VantorDI;

namespace Zeph.Tests.Hosting;

public sealed class StorageTests : IDisposable
{
    readonly StrictLog _Log = new();
    readonly App _App = new();
    readonly VantorLocalStorage _Storage = new();

    public void Dispose()
    {
        _App.Dispose();
        _Log.Dispose();
    }

    [Theory]
    [InlineData(typeof(VantorLocalStorage))]
    [InlineData(typeof(DevicePrefsStorage))]
    public void What_is_saved_comes_back_until_it_is_cleared(Type kind)
    {
        var storage = (IStorage)Activator.CreateInstance(kind)!;
        var pennant = (new Vector3(1, 2, 3), new Color(1, 0.5f, 0));

        storage.SaveData("Pennant", pennant);
        Assert.Equal(pennant, storage.LoadData<(Vector3, Color)>("Pennant", default));
        // Reading the pair as a string fails, gives the default and logs the test's only error.
        // Clearing a name twice, or loading it afterwards, logs nothing.
        Assert.Equal("unreadable", storage.LoadData("Pennant", "unreadable"));
        storage.ClearData<string>("Pennant");
        storage.ClearData<string>("Pennant");
        Assert.Equal("gone", storage.LoadData("Pennant", "gone"));
        Assert.Single(_Log.Errors);
    }

    [Fact]
    public void A_disk_that_refuses_a_value_is_reported_once_and_blocks_nobody()
    {
        // A directory occupies the place where the file should go, so writing fails. Two saves and
        // a clear then share one error, and none of them throws.
        Directory.CreateDirectory(_App.Data.PathOf("Pennant"));

        _Storage.SaveData("Pennant", 1);
        _Storage.SaveData("Pennant", 2);
        _Storage.ClearData<int>("Pennant");
        Assert.Contains("Pennant", Assert.Single(_Log.Errors));
    }

    [Fact]
    public void A_damaged_preference_gives_the_default()
    {
        _App.Preferences.SetString("Pennant", "kw?");

        Assert.Equal("gone", new DevicePrefsStorage().LoadData("Pennant", "gone"));
        Assert.Single(_Log.Errors);
    }

    [Theory]
    [InlineData("")]
    [InlineData("..")]
    [InlineData("../Settings")]
    [InlineData("/etc/passwd")]
    public void Names_are_never_paths(string name)
    {
        // Saving, loading and clearing must each refuse such a name, since any one of them could
        // otherwise reach outside the data folder.
        Assert.Throws<ArgumentException>(() => _Storage.SaveData(name, 1));
        Assert.Throws<ArgumentException>(() => _Storage.LoadData(name, 1));
        Assert.Throws<ArgumentException>(() => _Storage.ClearData<int>(name));
    }

    /// <summary>
    /// Another thread keeps reading the file: what it finds at any moment is what a power cut at that moment would leave.
    /// </summary>
    [Fact]
    public void A_power_cut_while_saving_leaves_the_old_file_or_the_new_one()
    {
        // The two values differ in both letter and length, so a mixture or a cut-off piece equals
        // neither of them.
        string[] logbooks = [new('a', 300_000), new('b', 500_000)];
        var whole = logbooks.Select(logbook => MessagePackSerializer.Serialize(logbook)).ToArray();
        var path = _App.Data.PathOf("Logbook");
        // The file must exist before the witness starts, because a failed read counts as a
        // half-written file too.
        _Storage.SaveData("Logbook", logbooks[0]);

        var (cuts, halves) = (0, 0);
        using var saved = new ManualResetEventSlim();
        var witness = new Thread(() =>
        {
            while (!saved.IsSet)
            {
                // Catches a failed read as well as unexpected bytes. An exception that escaped
                // here would end the thread and the process instead of failing the test.
                halves += Record.Exception(() => Assert.Contains(File.ReadAllBytes(path), whole, new SameBytes())) is null ? 0 : 1;
                Interlocked.Increment(ref cuts);
            }
        });
        witness.Start();
        try
        {
            // Goes on until there have been at least 20 saves and 100 reads, so a slow witness
            // still gets its chances to see a file in the middle of a save.
            for (var saves = 0; saves < 20 || Volatile.Read(ref cuts) < 100; saves++)
                _Storage.SaveData("Logbook", logbooks[saves % 2]);
        }
        finally
        {
            // Runs even if a save throws, or the witness would loop for ever. After the join no
            // other thread touches halves, so it can be read without a lock.
            saved.Set();
            witness.Join();
        }

        Assert.Equal(0, halves);
    }

    [Fact]
    public void What_a_power_cut_left_half_written_is_ignored_and_replaced()
    {
        _Storage.SaveData("Logbook", "old");
        // Imitates the leftover of an interrupted save. Loading must not pick it up, and the next
        // save must succeed although the file is in the way.
        File.WriteAllBytes(_App.Data.PathOf("Logbook.tmp"), new byte[100]);

        Assert.Equal("old", _Storage.LoadData("Logbook", ""));
        _Storage.SaveData("Logbook", "new");
        Assert.Equal("new", _Storage.LoadData("Logbook", ""));
    }

    [Fact]
    public void Each_kind_of_setting_is_saved_at_once_and_notifies_in_its_own_time()
    {
        List<object> heard = [];
        var settings = StartSettings();
        settings.SetupAndSubscribe<bool>("Sound", on => heard.Add(on));
        settings.GetValue<int>("Level").Changed += level => heard.Add(level);
        settings.GetValue<string>("Tongue").Changed += heard.Add;

        // Subscribing to Sound has already reported true, and its change to false is heard at
        // once. Level reads 3 straight away but is heard only on applying, and the 1 in between is
        // never heard. Tongue keeps "en" until a new service loads "fr".
        settings.SetValue("Sound", false).SetValue("Level", 1).SetObjValue("Level", 3).SetValue("Tongue", "fr");
        Assert.Equal([true, false], heard);
        Assert.Equal([false, 3, "en"], Values(settings));
        Assert.Equal([false, 3, "fr"], Values(StartSettings()));

        settings.ApplySettings();
        // Applying again without a change must not report the 3 a second time.
        settings.ApplySettings();
        Assert.Equal([true, false, 3], heard);
        Assert.Throws<InvalidCastException>(() => settings.SetValue("Sound", 1));
        Assert.Equal("setting with name Fog not found!", Assert.Throws<KeyNotFoundException>(() => settings.GetObjValue("Fog")).Message);
    }

    [Theory]
    [InlineData("C0", 0)]
    [InlineData("", 1)]
    [InlineData("93C2", 1)]
    public void Settings_that_are_nil_or_damaged_start_from_the_defaults(string hex, int errors)
    {
        File.WriteAllBytes(_App.Data.PathOf("Settings"), Convert.FromHexString(hex));

        // Level 2 comes from CreateDefaultState, which shows that the whole state was replaced.
        // Nil counts as nothing saved and logs no error; the other two inputs log one each.
        Assert.Equal([true, 2, "en"], Values(StartSettings()));
        Assert.Equal(errors, _Log.Errors.Count);
    }

    [Fact]
    public void A_setting_that_an_older_file_lacks_starts_with_the_value_of_its_field()
    {
        byte[] onlySound = [0x91, 0xC2];
        File.WriteAllBytes(_App.Data.PathOf("Settings"), onlySound);

        // The file is valid, so CreateDefaultState plays no part: Level is 0 from its field, not
        // 2, and Tongue is "en" from its initializer.
        Assert.Equal([false, 0, "en"], Values(StartSettings()));
    }

    [Fact]
    public void Configuration_records_are_text_with_a_kind()
    {
        using var app = new App(new AppOptions { Content = new ContentFiles(_App.Data.Path) });
        var storage = new ConfigStorageByteStrategy();
        storage.Save(new BuoyConfig("red", 2), "Buoys/red");
        storage.Save(new BuoyConfig("green", 1), "Buoys/green");
        File.WriteAllText(_App.Data.PathOf("forged.json"), """{ "kind": "System.IO.FileInfo" }""");

        // The records come back in order of their paths, green before red, although red was saved
        // first.
        Assert.Equal([new BuoyConfig("green", 1), new BuoyConfig("red", 2)], storage.LoadAll("Buoys/"));
        Assert.Throws<ContentException>(() => storage.Load("forged"));
        Assert.Throws<ArgumentException>(() => storage.Save(new BuoyConfig("red", 2), "../red"));
        File.WriteAllText(Path.Combine(_App.Data.Path, "Buoys", "layers.json"), """{ "kind": "LayerTable", "numbers": {} }""");
        // Removing the folder deletes both buoys but leaves the file of another kind. Afterwards
        // TryLoad reports the missing record by its result alone, while Load returns null and logs
        // the error checked below.
        storage.Remove("Buoys");
        Assert.Equal(["Buoys/layers"], app.Content.List("Buoys"));
        Assert.False(storage.TryLoad("Buoys/red", out _));
        Assert.Null(storage.Load("Buoys/red"));
        Assert.Equal(["config is missing at path Buoys/red"], _Log.Errors);
    }

    [Fact]
    public void A_saved_record_keeps_its_vectors_colours_curves_and_open_members()
    {
        using var app = new App(new AppOptions { Content = new ContentFiles(_App.Data.Path) });
        var storage = new ConfigStorageByteStrategy();
        // The infinite tangent matters here because plain JSON has no number for it.
        var flash = new Curve(new CurveKey(0, 0, OutTangent: float.PositiveInfinity), new CurveKey(1, 2, InTangent: 0.5f));
        var saved = new LightConfig("cape", new(1, 2, 3), Gradient.Of(new Color(4, 0.1f, 0, 0.5f)), flash, new BuoyConfig("red", 2));

        storage.Save(saved, "cape");
        var loaded = Assert.IsType<LightConfig>(storage.Load("cape"));

        // The gradient and the curve are swapped for the saved instances, so this line compares
        // the remaining members, including the buoy behind its interface. The next two lines
        // compare the keys of the swapped ones.
        Assert.Equal(saved, loaded with { Tint = saved.Tint, Flash = flash });
        Assert.Equal(saved.Tint.Keys, loaded.Tint.Keys);
        Assert.Equal(flash.Keys, loaded.Flash.Keys);
    }

    static object?[] Values(ISettingsService settings) => [.. new[] { "Sound", "Level", "Tongue" }.Select(settings.GetObjValue)];

    Settings StartSettings()
    {
        var settings = new Settings();
        // Injection has to come before Load, which reads the saved state through the storage.
        new Container().RegisterInstance<IStorage>(_Storage).Inject(settings);
        settings.Load();
        return settings;
    }

    /// <summary>
    /// The numeric keys are positions in the saved array, so renumbering them would make existing
    /// files load into the wrong fields. The field initializers count as well: they fill in
    /// whatever an older file lacks.
    /// </summary>
    [MessagePackObject]
    public sealed class State
    {
        [Key(0), Setting("Sound", typeof(ImmediateSetting<bool>))] public bool IsSoundOn = true;
        [Key(1), Setting("Level", typeof(AppliedSetting<int>))] public int Level;
        [Key(2), Setting("Tongue", typeof(ReloadSetting<string>))] public string Tongue = "en";
    }

    [ContentKind]
    public sealed record BuoyConfig(string Id, float Height) : IConfig;

    [ContentKind]
    public sealed record LightConfig(string Id, Vector3 Place, Gradient Tint, Curve Flash, IConfig Buoy) : IConfig;

    sealed class Settings : SettingsService<State>
    {
        protected override State CreateDefaultState() => new() { Level = 2 };
    }

    sealed class SameBytes : EqualityComparer<byte[]>
    {
        /// <summary>
        /// Arrays compare by reference by default, so the search for a whole file needs this
        /// comparison by content.
        /// </summary>
        public override bool Equals(byte[]? x, byte[]? y) => x.AsSpan().SequenceEqual(y);
        public override int GetHashCode(byte[] bytes) => bytes.Length;
    }
}

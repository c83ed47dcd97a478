/*
 * Tests the SQLite store that keeps a player's profile, command log and texts, mostly by harming
 * its file and opening it again. Open creates a store on the temporary folder of the test, and
 * disposing it closes the file, so the order of the using blocks decides what is on disk at each
 * step. Failures must surface as a SaveException whose SaveFault tells damage, a foreign key, a
 * lock, a full disk and a replaced file apart. Several tests also look at the "-wal" file,
 * SQLite's write-ahead log, where new data stays until it is moved into the main file. The last
 * tests cover the older save format and the signatures.
 */
using System.Threading.Tasks;
using MessagePack;
using Quill.Serialization;
using TamberLib.Remote.Backend;
using TamberLib.State.Commands;
using TamberLib.State.Numbers;
using TamberLib.State.SaveSystem;

namespace TamberLib;

public sealed class SaveStoreTests : IDisposable
{
    static readonly MessageCoder _Coder = new(new BackendConnectionSettings().AuthKey);
    /// <summary>
    /// At 30,000 bytes it spans several database pages of 4096 bytes, so it can outgrow a page
    /// limit and lose a part when the file is cut. The remainder stays below 251 and thus fits a
    /// byte.
    /// </summary>
    static readonly byte[] _Profile = [.. Enumerable.Range(0, 30_000).Select(index => (byte)(index % 251))];

    readonly DataFolder _Folder = DataFolder.Temporary();

    string SavePath => _Folder.PathOf(SqliteStorage.FileName);

    public void Dispose() => _Folder.Dispose();

    [Fact]
    public void Profile_log_and_texts_are_there_when_the_store_is_opened_again()
    {
        using (var store = Open())
        {
            Assert.Equal((true, false, 0), (store.IsStorageEmpty, store.IsHaveAnyCommands, store.LastCommandSerial));
            store.InTransaction(() =>
            {
                store.UserProfile = _Profile;
                // The quote and the SQL must be stored as plain text, and the colons must not be
                // confused with the one that SignString puts before a signature.
                store.SetString("Motto", "a:b'; drop table Command; --");
                // Added out of order, the commands must come back sorted by serial. The largest
                // numbers, the missing data and the -5 next to nulls check that values keep their
                // range and that null does not turn into zero.
                foreach (int serial in new[] { 9, 7, 8 })
                    store.AddCommand(new StoredCommand(serial, null, uint.MaxValue, 2, serial == 9 ? -5 : null, long.MaxValue));
            });
            // Assigning null must not erase the stored profile, which is read again below.
            store.UserProfile = null;
        }

        using var again = Open();
        Assert.Equal(_Profile, again.UserProfile);
        Assert.Equal("a:b'; drop table Command; --", again.GetString("Motto", ""));
        // The upper end is included: of 7, 8 and 9 only 7 lies within 1 to 7, hence one removed
        // command.
        Assert.Equal(1, again.RemoveCommandsRange(1, 7));
        Assert.Equal([new(8, null, uint.MaxValue, 2, null, long.MaxValue), new(9, null, uint.MaxValue, 2, -5, long.MaxValue)],
            again.GetAllCommands());
    }

    [Fact]
    public void A_full_disk_is_reported_and_leaves_all_as_it_was()
    {
        using var store = Open();
        store.UserProfile = [1];
        // SQLite does not set this limit below the present size of the database, so the file keeps
        // what it has but cannot grow, just as on a full disk.
        store.Database.Run("pragma max_page_count = 1");

        var failure = Assert.Throws<SaveException>(() => store.InTransaction(() =>
        {
            // The small command goes in before the profile that no longer fits, so finding no
            // command afterwards proves that the whole transaction was undone.
            store.AddCommand(new StoredCommand(1, [], 0, 0, null, 0));
            store.UserProfile = _Profile;
        }));

        Assert.Equal((SaveFault.DiskFull, false), (failure.Fault, store.IsHaveAnyCommands));
        Assert.Equal([1], store.UserProfile);
        // The first call shows that the failure left no transaction open, the second that
        // transactions do not nest.
        store.BeginTransaction();
        Assert.Throws<InvalidOperationException>(store.BeginTransaction);
    }

    [Fact]
    public void A_new_store_that_cannot_be_finished_is_reported_and_left_out()
    {
        // The second statement fails because the table exists by then. A half-made file left
        // behind would be met by the next start, so it has to go, and Open must then work.
        Assert.Throws<SaveException>(() => new SaveDatabase(SavePath, "create table Motto (Text text); create table Motto (Text text);"));
        Assert.False(File.Exists(SavePath));
        Open().Dispose();
    }

    [Fact]
    public async Task A_reader_during_a_save_sees_what_it_writes_and_nothing_of_a_failed_one()
    {
        using var store = Open();
        // The task is not awaited yet, so these reads come while the save may still be running,
        // and must already give its values.
        var save = store.Save(new(new ProfileSave(_Profile, [new StoredCommand(1, [], 0, 0, null, 0)])));
        Assert.Equal(_Profile, store.UserProfile);
        Assert.Equal(1, store.LastCommandSerial);
        await save;

        store.Database.Run("pragma max_page_count = 1");
        // Twice the profile exceeds the page limit. The reads give the values of the earlier save,
        // and the error itself arrives only with the await below.
        save = store.Save(new(new ProfileSave([.. _Profile, .. _Profile], [new StoredCommand(2, [], 0, 0, null, 0)])));
        Assert.Equal(_Profile, store.UserProfile);
        Assert.Equal(1, store.LastCommandSerial);
        Assert.Equal(SaveFault.DiskFull, (await Assert.ThrowsAsync<SaveException>(() => save)).Fault);
    }

    [Fact]
    public async Task A_copy_of_the_file_alone_is_complete_after_a_pause_and_no_log_is_left_to_harm_a_newer_one()
    {
        using var store = Open();
        store.UserProfile = [1];
        await store.Save(new(new ProfileSave(_Profile, [new StoredCommand(1, [], 0, 0, null, 0)])));
        // Makes sure the save is still in the log at this point; otherwise the wait below would
        // prove nothing.
        Assert.True(new FileInfo(SavePath + "-wal").Length > 0);

        // The store has to empty the log on its own once it is idle. Each check makes a new
        // FileInfo, since one instance would keep the length it read first.
        Assert.True(SpinWait.SpinUntil(() => new FileInfo(SavePath + "-wal").Length == 0, TimeSpan.FromSeconds(20)));

        using var backup = DataFolder.Temporary();
        // Copies the main file without its log while the store is still open.
        File.Copy(SavePath, backup.PathOf(SqliteStorage.FileName));
        using var copy = new SqliteStorage(backup.Path, _Coder);
        Assert.Equal(_Profile, copy.UserProfile);
        Assert.Equal(1, copy.LastCommandSerial);
    }

    [Theory]
    [InlineData("deleted")]
    [InlineData("replaced")]
    public async Task A_file_that_is_gone_during_play_fails_the_save_until_the_store_is_recreated(string harm)
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows refuses to delete an open file.");
        using var log = new StrictLog();
        using var store = Open();
        store.SetString("Motto", "steady");
        await store.Save(new(new ProfileSave([1], [new StoredCommand(1, [], 0, 0, null, 0)])));

        // Outside Windows an open file can be deleted and still be written to. Without a check of
        // the path, a save would seem to succeed and be lost on closing.
        File.Delete(SavePath);
        if (harm == "replaced")
            File.WriteAllText(SavePath, "synced");
        var next = new Lazy<ProfileSave>(new ProfileSave([2], [new StoredCommand(2, [], 0, 0, null, 0)]));
        Assert.Equal(SaveFault.Replaced, (await Assert.ThrowsAsync<SaveException>(() => store.Save(next))).Fault);
        // The failed save must neither recreate the deleted file nor remove the one that took its
        // place.
        Assert.Equal(harm == "replaced", File.Exists(SavePath));

        // A disk that is also full must not hide this.
        store.Database.Run("pragma max_page_count = 1");
        var large = new Lazy<ProfileSave>(new ProfileSave(_Profile, []));
        Assert.Equal(SaveFault.Replaced, (await Assert.ThrowsAsync<SaveException>(() => store.Save(large))).Fault);

        // Only this call makes a new file. Command 1 and the motto were saved before the harm and
        // must be in it, so the store carries its earlier content over.
        store.Recreate();
        await store.Save(next);
        store.Dispose();

        using var again = Open();
        Assert.Equal([2], again.UserProfile);
        Assert.Equal((1, 2, "steady"), (again.FirstCommandSerial, again.LastCommandSerial, again.GetString("Motto", "")));
        // The foreign file is set aside under this name instead of being overwritten. In the
        // "deleted" case there is nothing to set aside, so null is expected.
        string aside = _Folder.PathOf("database.old-1.sqlite");
        Assert.Equal(harm == "replaced" ? "synced" : null, File.Exists(aside) ? File.ReadAllText(aside) : null);
    }

    [Fact]
    public void A_backup_that_is_restored_just_before_the_end_is_not_spoilt_by_the_log_of_the_old_file()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows refuses to delete an open file.");
        using (var store = Open())
            store.UserProfile = [1];
        byte[] backup = File.ReadAllBytes(SavePath);
        using (var store = Open())
        {
            store.UserProfile = _Profile;
            // The backup replaces the file while the store is open, and the store closes right
            // after. Nothing of the newer profile may reach the restored file, neither on closing
            // nor through a log that the next start would apply.
            File.Delete(SavePath);
            File.WriteAllBytes(SavePath, backup);
        }

        using var again = Open();
        Assert.Equal([1], again.UserProfile);
    }

    [Theory]
    [InlineData("emptied", SaveFault.Damaged)]
    [InlineData("cut in half", SaveFault.Damaged)]
    [InlineData("last bytes cut", SaveFault.Damaged)]
    [InlineData("no database", SaveFault.Damaged)]
    [InlineData("tables wiped", SaveFault.Damaged)]
    [InlineData("one bit of the profile", SaveFault.Damaged)]
    [InlineData("other key", SaveFault.OtherKey)]
    public void An_unreadable_save_never_counts_as_missing_and_stays_as_it_is(string harm, SaveFault expected)
    {
        // For "other key" the store is written with a different key than the one Open uses, and
        // the file itself is left unharmed.
        using (var store = new SqliteStorage(_Folder.Path, harm == "other key" ? new MessageCoder(new string('0', 32)) : _Coder))
        {
            store.SetString(StorageExtensions.PlayerIdKey, "somebody");
            store.UserProfile = _Profile;
        }

        byte[] file = File.ReadAllBytes(SavePath);
        // "tables wiped" keeps the first page of 4096 bytes and zeroes the rest, so the file still
        // begins like a database. The single bit is flipped in the ninth byte from the end: what
        // comes before it, the changed byte and the last eight add up to the old length.
        file = harm switch
        {
            "emptied" => [],
            "cut in half" => file[..(file.Length / 2)],
            "last bytes cut" => file[..^100],
            "no database" => _Profile,
            "tables wiped" => [.. file[..4096], .. new byte[file.Length - 4096]],
            "one bit of the profile" => [.. file[..^9], (byte)(file[^9] ^ 1), .. file[^8..]],
            _ => file,
        };
        File.WriteAllBytes(SavePath, file);

        // Opening and reading are both inside, as some kinds of damage may show only when the
        // profile is read.
        var failure = Assert.Throws<SaveException>(() =>
        {
            using var store = Open();
            _ = store.UserProfile;
        });

        Assert.Equal(expected, failure.Fault);
        // The file must stay byte for byte, so that it can still be examined or rescued.
        Assert.Equal(file, File.ReadAllBytes(SavePath));
    }

    [Theory]
    [InlineData("tables wiped")]
    [InlineData("one bit of the profile")]
    public void A_damaged_save_keeps_the_log_that_a_crash_has_left(string harm)
    {
        using var crashed = DataFolder.Temporary();
        string file = crashed.PathOf(SqliteStorage.FileName), log = file + "-wal";
        // Closing this store puts the profile into the main file, so that the next block has just
        // the motto in its log.
        using (var store = Open())
            store.UserProfile = _Profile;
        using (var store = Open())
        {
            store.SetString("Motto", "steady");
            // Copying both files while the store is open gives what a crash would leave: a main
            // file and a log not yet merged into it.
            File.Copy(SavePath, file);
            File.Copy(SavePath + "-wal", log);
        }

        byte[] save = File.ReadAllBytes(file), logged = File.ReadAllBytes(log);
        Assert.NotEmpty(logged);
        if (harm == "tables wiped")
            save.AsSpan(4096).Clear();
        else
            save[^9] ^= 1;
        File.WriteAllBytes(file, save);

        Assert.Equal(SaveFault.Damaged, Assert.Throws<SaveException>(() =>
        {
            using var store = new SqliteStorage(crashed.Path, _Coder);
            _ = store.UserProfile;
        }).Fault);

        Assert.Equal(save, File.ReadAllBytes(file));
        // SQLite normally merges and deletes the log when the last connection closes. Here that
        // would destroy data that may be needed for a rescue.
        Assert.Equal(logged, File.ReadAllBytes(log));
    }

    [Fact]
    public void A_store_in_use_is_reported_as_locked_and_not_as_empty()
    {
        // Stays open until the end of the test, so the second Open meets a store in use. Reporting
        // it as empty could start a new game over a good save.
        using var holder = Open();
        holder.UserProfile = _Profile;

        Assert.Equal(SaveFault.Locked, Assert.Throws<SaveException>(Open).Fault);
    }

    [Fact]
    public void An_old_save_is_carried_over_once_up_to_a_damaged_command_and_is_never_deleted()
    {
        using var log = new StrictLog();
        var preferences = new Preferences(_Folder.PathOf("preferences.json"));
        // The checksum is unsigned but preferences hold an int, so the cast keeps its bits and may
        // make it negative.
        preferences.SetInt(LegacySave.SaveCrcKey, (int)Crc32.Compute(_Profile));
        preferences.SetString(StorageExtensions.PlayerIdKey, "somebody");
        File.WriteAllBytes(_Folder.PathOf(LegacySave.ProfileFile), _Profile);
        // Records 1 and 2 are whole, while the third has the last byte of its checksum set to
        // zero. MessagePack leaves short payloads uncompressed, so 5 and 500 bytes cover both
        // forms.
        File.WriteAllBytes(_Folder.PathOf(LegacySave.LogFile), [.. OldRecord(1, 5), .. OldRecord(2, 500), .. OldRecord(3, 5)[..^1], 0]);
        var old = new LegacySave(_Folder.Path, preferences);
        using var store = Open();

        old.MigrateTo(store);
        Assert.Equal(_Profile, store.UserProfile);
        Assert.Equal([(1, 5), (2, 500)], store.GetAllCommands().Select(each => (each.SerialNumber, each.SerializedCommandData!.Length)));
        Assert.Equal("somebody", store.GetString(StorageExtensions.PlayerIdKey, ""));
        Assert.Contains("Broken command in log", Assert.Single(log.Errors));

        // Stands for progress made since the migration. A second MigrateTo must not put the old
        // profile back over it.
        store.UserProfile = [2];
        old.MigrateTo(store);
        Assert.Equal([2], store.UserProfile);
        Assert.True(File.Exists(_Folder.PathOf(LegacySave.LogFile)));
    }

    [Fact]
    public void A_signature_is_the_digest_of_key_and_message()
    {
        var coder = new MessageCoder("000102030405060708090a0b0c0d0e0f");

        // The 16 bytes of the digest come first and the message, 616263 for "abc", follows.
        // SignString does it the other way round, with the digest after a last colon.
        Assert.Equal("229a9e769d057cb25f192c33c9be5bc0616263", Convert.ToHexStringLower(coder.AddSignature("abc"u8)));
        Assert.Equal("a:b:afbbdade7bfd37ba123ddafbae8d8887", coder.SignString("a:b"));
        // Input too short for a digest, or without a colon, must be answered with false and not
        // with an exception.
        Assert.False(coder.CheckSignature([1, 2, 3]));
        Assert.False(coder.CheckStringSignature("no colon", out _));
    }

    /// <summary>
    /// Builds one record of the old log: the payload's length in four bytes, the compressed batch,
    /// and the CRC of the compressed bytes in four more.
    /// </summary>
    static byte[] OldRecord(int serial, int size)
    {
        var batch = new CommandBatch { commandsList = [new Command { SerialNumber = serial, SerializedCommandData = new byte[size] }] };
        byte[] payload = MessagePackSerializer.Serialize(batch, MessagePackFormat.Options.WithCompression(MessagePackCompression.Lz4Block));
        return [.. BitConverter.GetBytes(payload.Length), .. payload, .. BitConverter.GetBytes(Crc32.Compute(payload))];
    }

    /// <summary>
    /// Each call makes a new store on the same file, so the previous one must be disposed first,
    /// unless the lock is what is tested.
    /// </summary>
    SqliteStorage Open() => new(_Folder.Path, _Coder);
}

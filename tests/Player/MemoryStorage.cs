/*
 * Keeps a profile, a log of commands and a set of named strings in memory, and lets a test hold up
 * or refuse a save. Save replaces the profile first and appends its commands after that, so a
 * refused profile leaves the log as it was. A transaction covers the log alone.
 */
using System.Threading.Tasks;
using TamberLib.State.SaveSystem;

namespace TamberLib;

/// <summary>A save store without a disk, which can refuse profiles on request.</summary>
public sealed class MemoryStorage : IStorage
{
    readonly Dictionary<string, string?> _Strings = [];
    List<StoredCommand>? _LogBeforeTransaction;

    public List<StoredCommand> Log { get; private set; } = [];

    public bool IsFull { get; set; }

    /// <summary>While this is not set, no save completes.</summary>
    public ManualResetEventSlim Disk { get; } = new(initialState: true);

    public byte[]? UserProfile
    {
        get;
        // A null keeps the profile already held, and a full store throws before anything is
        // replaced.
        set => field = IsFull ? throw new SaveException(SaveFault.DiskFull, "full") : value ?? field;
    }

    public bool IsStorageEmpty => UserProfile is null;
    public bool IsUserProfileCorrupted => IsStorageEmpty;
    public bool IsHaveAnyCommands => Log.Count > 0;
    public int FirstCommandSerial => Log.FirstOrDefault()?.SerialNumber ?? 0;
    public int LastCommandSerial => Log.LastOrDefault()?.SerialNumber ?? 0;

    public Task Save(Lazy<ProfileSave> save)
    {
        var writing = new Task(() =>
        {
            // The wait comes before the first use of the lazy value, so a held save doesn't build
            // its content here until the disk is released.
            Disk.Wait();
            UserProfile = save.Value.Profile;
            Log.AddRange(save.Value.Commands);
        });
        // Either way an exception stays in the returned task, and the caller sees it only by
        // awaiting or inspecting that task.
        if (Disk.IsSet)
            writing.RunSynchronously();
        else
            writing.Start();
        return writing;
    }

    public void Recreate() { }
    /// <summary>
    /// Copies the list, because later commands are added to the log in place.
    /// </summary>
    public void BeginTransaction() => _LogBeforeTransaction = [.. Log];
    public void Commit() => _LogBeforeTransaction = null;
    public void Rollback() => Log = _LogBeforeTransaction ?? Log;
    public void AddCommand(StoredCommand cmd) => Log.Add(cmd);
    public List<StoredCommand> GetCommands(int serialFrom, int serialTo) => Log.FindAll(Between(serialFrom, serialTo));
    public int RemoveCommandsRange(int serialFrom, int serialTo) => Log.RemoveAll(Between(serialFrom, serialTo));
    public void SetString(string key, string? val) => _Strings[key] = val;
    public string GetString(string key, string defaultValue) => _Strings.GetValueOrDefault(key) ?? defaultValue;
    public bool IsStringCorrupted(string key) => _Strings.GetValueOrDefault(key) is null;
    public void Dispose() { }

    /// <summary>
    /// Both ends belong to the range: from 3 to 5 matches 3, 4 and 5.
    /// </summary>
    static Predicate<StoredCommand> Between(int from, int to) => command => command.SerialNumber >= from && command.SerialNumber <= to;
}

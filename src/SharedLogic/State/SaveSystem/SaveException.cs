namespace TamberLib.State.SaveSystem;

/// <summary>Why a save cannot be read or written. The values differ in what the player can do about it.</summary>
public enum SaveFault
{
    DiskFull,

    /// <summary>Another program is using the file.</summary>
    Locked,

    /// <summary>The file was cut short, or changed by something other than the game.</summary>
    Damaged,

    /// <summary>The file is complete, but signed with another key.</summary>
    OtherKey,

    /// <summary>The system denies access to the file, or the disk fails.</summary>
    Inaccessible,

    /// <summary>The file was deleted or replaced while the game had it open.</summary>
    Replaced,
}

/// <summary>The save is unchanged since before the operation that failed.</summary>
public sealed class SaveException(SaveFault fault, string message, Exception? cause = null) : PlainException(message, cause)
{
    public SaveFault Fault => fault;
}

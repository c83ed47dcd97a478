namespace TamberLib.State.SaveSystem;

/// <summary>Why a save cannot be read or written, told apart by what the player can do about it.</summary>
public enum SaveFault
{
    DiskFull,

    /// <summary>Another program holds the file.</summary>
    Locked,

    /// <summary>Cut short, or changed by something else than the game.</summary>
    Damaged,

    /// <summary>Whole, but signed with another key.</summary>
    OtherKey,

    /// <summary>The system refuses the file or the disk fails.</summary>
    Inaccessible,
}

/// <summary>The save is as it was before the operation that failed.</summary>
public sealed class SaveException(SaveFault fault, string message, Exception? cause = null) : PlainException(message, cause)
{
    public SaveFault Fault => fault;
}

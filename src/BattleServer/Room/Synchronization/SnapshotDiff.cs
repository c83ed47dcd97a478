using System.Reflection;

namespace Quill.Room.Synchronization;

/// <summary>
/// Both directions of the diff format. Fields missing from a diff are unchanged. Lists are compared row by row, and sent whole when their
/// length changes. Results share records with their inputs, so snapshots must never be changed.
/// </summary>
public static class SnapshotDiff<T> where T : class, ISnapshot, new()
{
    internal static IReadOnlyList<SnapshotPart> Parts { get; } =
        [.. typeof(T).GetFields(BindingFlags.Public | BindingFlags.Instance).Select(SnapshotPart.Of)];

    /// <summary>Compiles the rules of every part. If this waited for the first diff, it would hold up a frame of the battle.</summary>
    public static void Prepare()
    {
        foreach (var part in Parts)
            part.Prepare();
    }

    public static T GetDiff(T old, T current) => Combine(old, current, (part, first, second) => part.GetDiff(first, second));

    /// <summary>Combines a diff with the snapshot it is based on, for clients. A whole snapshot can be merged like a diff.</summary>
    public static T GetSnapshotFromDiff(T source, T diff) => Combine(source, diff, (part, first, second) => part.Merge(first, second));

    static T Combine(T first, T second, Func<SnapshotPart, object?, object?, object?> combine)
    {
        var result = new T();
        foreach (var part in Parts)
            part.Field.SetValue(result, combine(part, part.Field.GetValue(first), part.Field.GetValue(second)));
        return result;
    }
}

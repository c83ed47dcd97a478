using Quill.Serialization;

namespace TamberLib.State.Modules;

public static class SafeCloneExtensions
{
    /// <summary>A deep copy of a state record, for callers that must not be able to change the original.</summary>
    public static T SafeClone<T>(this T value) =>
        MessagePackSerializer.Deserialize<T>(MessagePackSerializer.Serialize(value, MessagePackFormat.Options), MessagePackFormat.Options);
}

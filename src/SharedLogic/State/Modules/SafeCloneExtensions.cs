using MessagePack;
using Quill.Serialization;

namespace TamberLib.State.Modules;

public static class SafeCloneExtensions
{
    /// <summary>A deep copy of a state record, for handing out what the receiver must not be able to change.</summary>
    public static T SafeClone<T>(this T value) =>
        MessagePackSerializer.Deserialize<T>(MessagePackSerializer.Serialize(value, MessagePackFormat.Options), MessagePackFormat.Options);
}

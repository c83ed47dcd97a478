using MessagePack;
using MessagePack.Resolvers;

namespace Quill.Serialization;

/// <summary>The settings of all MessagePack in the program. They find the generated formatters of every assembly by themselves.</summary>
public static class MessagePackFormat
{
    public static MessagePackSerializerOptions Options { get; } =
        new(CompositeResolver.Create([new ColorFormatter()], [StandardResolver.Instance]));

    /// <summary>For bytes that came from another machine: limits nesting and hardens maps against chosen keys.</summary>
    public static MessagePackSerializerOptions Untrusted { get; } = Options.WithSecurity(MessagePackSecurity.UntrustedData);
}

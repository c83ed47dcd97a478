using MessagePack;
using MessagePack.Resolvers;

namespace Quill.Serialization;

/// <summary>The settings for all MessagePack in the program. They find the generated formatters of every assembly automatically.</summary>
public static class MessagePackFormat
{
    public static MessagePackSerializerOptions Options { get; } =
        new(CompositeResolver.Create([new ColorFormatter()], [StandardResolver.Instance]));

    /// <summary>For bytes from another machine: limits nesting and protects maps against deliberately colliding keys.</summary>
    public static MessagePackSerializerOptions Untrusted { get; } = Options.WithSecurity(MessagePackSecurity.UntrustedData);
}

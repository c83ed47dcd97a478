/*
 * Reports in slot 1 whether a message was sent; slot 0 goes out as nil.
 */
namespace TamberLib.Remote.Backend;

[MessagePackObject]
[UnusedByGame]
public sealed class SendServerMessageResponse
{
    [Key(1)] public bool MessageSent;
}

[MessagePackObject]
[UnusedByGame]
public sealed class SendMessageResponse
{
    [Key(1)] public bool MessageSent;
}

/*
 * Wraps a nullable array of profiles as the one element of a MessagePack array.
 */
namespace TamberLib.Progress.Players;

[MessagePackObject]
[UnusedByGame]
public sealed record ProfileDTOArray([property: Key(0)] ProfileDTO[]? Array);

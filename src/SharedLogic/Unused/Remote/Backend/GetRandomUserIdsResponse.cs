/*
 * Carries a nullable list of user ids in slot 1; slot 0 has no member and goes out as nil.
 */
namespace TamberLib.Remote.Backend;

[MessagePackObject]
[UnusedByGame]
public sealed class GetRandomUserIdsResponse
{
    [Key(1)] public List<int>? UserIds;
}

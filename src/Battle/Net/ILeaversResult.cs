namespace Zeph.Net;

/// <summary>The result of a player who leaves while others still fight.</summary>
public interface ILeaversResult
{
    /// <summary>
    /// A player who leaves after losing their ship has been paid, and sees that on the way to port, unless they have seen it already.
    /// </summary>
    bool TryShowToLeaver();
}

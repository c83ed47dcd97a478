namespace Zeph.Net;

/// <summary>The result of a player who leaves while others still fight.</summary>
public interface ILeaversResult
{
    /// <summary>The battle has paid, so that the player cannot come back to it from port.</summary>
    bool IsSettled { get; }

    /// <summary>
    /// A player who leaves after losing their ship has been paid, and sees that on the way to port, unless they have seen it already.
    /// </summary>
    bool TryShowToLeaver();
}

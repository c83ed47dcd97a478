namespace Zeph.Net;

/// <summary>The result of a player who leaves while others still fight.</summary>
public interface ILeaversResult
{
    /// <summary>Whoever leaves after the loss of their ship has been paid, and sees it on the way to port, unless they know it.</summary>
    bool TryShowToLeaver();
}

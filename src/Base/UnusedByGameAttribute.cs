namespace Vantor;

/// <summary>
/// Part of the toolbox; the game itself does not use it. It is no example of how the game works, and fixing it does not fix the game.
/// </summary>
[AttributeUsage(
    AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Interface | AttributeTargets.Enum | AttributeTargets.Method,
    Inherited = false)]
public sealed class UnusedByGameAttribute : Attribute
{
    /// <summary>The type or member that the game uses instead, where the two could be confused.</summary>
    public string? Instead { get; init; }
}

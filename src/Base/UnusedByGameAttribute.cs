namespace Vantor;

/// <summary>
/// Part of the toolbox; the game itself does not use it. So it is no example of how the game works, and fixing it fixes nothing in play.
/// </summary>
[AttributeUsage(
    AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Interface | AttributeTargets.Enum | AttributeTargets.Method,
    Inherited = false)]
public sealed class UnusedByGameAttribute : Attribute
{
    /// <summary>What the game uses, where one could be taken for the other.</summary>
    public string? Instead { get; init; }
}

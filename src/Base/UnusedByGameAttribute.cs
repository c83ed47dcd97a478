namespace Vantor;

/// <summary>
/// Neither the game nor its servers use it; at most tests, benches and the gallery do. It is no example of how the game works, and
/// fixing it does not fix the game.
/// </summary>
[AttributeUsage(
    AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Interface | AttributeTargets.Enum | AttributeTargets.Method,
    Inherited = false)]
public sealed class UnusedByGameAttribute : Attribute
{
    /// <summary>The type or member that the game uses instead, where the two could be confused.</summary>
    public string? Instead { get; init; }
}

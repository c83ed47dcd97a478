namespace Zeph.Core;

/// <summary>Expensive work, such as looking for ships and a bot's thinking, is done for one player at a time, by short id.</summary>
public static class PlayerTurns
{
    /// <summary>The turns of a round, and therefore the most players of a battle: one more would be invisible, and never think.</summary>
    public const int Count = 10;
}

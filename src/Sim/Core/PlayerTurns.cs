namespace Zeph.Core;

/// <summary>Dear work, such as looking for ships and a bot's thinking, is done for one player at a time, by short id.</summary>
public static class PlayerTurns
{
    /// <summary>The turns of a round, and so the most players of a battle: a further one would be invisible, and never think.</summary>
    public const int Count = 10;
}

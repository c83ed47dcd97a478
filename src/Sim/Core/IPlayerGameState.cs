namespace Zeph.Core;

/// <summary>The local player's standing in the match.</summary>
public interface IPlayerGameState
{
    /// <summary>Some unit of the player's is left.</summary>
    bool LocalCanPlay { get; }

    /// <summary>The player's ship is lost.</summary>
    bool LocalLose { get; }
}

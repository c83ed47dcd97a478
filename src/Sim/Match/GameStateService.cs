using Quill.Protocol.Snapshots;

namespace Zeph.Match;

/// <summary>The phase of the match as the room last told it.</summary>
[NotBuilt]
public sealed class GameStateService
{
    public GameState CurrentGameState { get; private set; }
}

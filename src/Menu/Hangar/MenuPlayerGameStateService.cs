using Zeph.Core;

namespace Zeph.Hangar;

/// <summary>In the menu the player can always play and has never lost.</summary>
public sealed class MenuPlayerGameStateService : IPlayerGameState
{
    public bool LocalCanPlay => true;
    public bool LocalLose => false;
}

using Zeph.Core;

namespace Zeph.Hangar;

/// <summary>In the menu the player can always play and has never lost.</summary>
[NotBuilt]
public sealed class MenuPlayerGameStateService : IPlayerGameState;

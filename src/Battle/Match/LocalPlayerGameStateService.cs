using Zeph.Core;

namespace Zeph.Match;

/// <summary>The local player's battle state.</summary>
[NotBuilt]
public sealed class LocalPlayerGameStateService : IPlayerGameState;

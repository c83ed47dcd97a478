namespace Zeph.Core;

/// <summary>Says whether the local player can still play.</summary>
[NotBuilt]
public interface IPlayerGameState;

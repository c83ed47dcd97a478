namespace Zeph.Matchmaking;

/// <summary>Fetches the map that the matchmaker has named.</summary>
[NotBuilt]
public sealed class LoadBattleSceneResourceService;

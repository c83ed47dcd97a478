namespace Zeph.Pass;

/// <summary>Remembers which progress the challenge panel has shown.</summary>
[NotBuilt]
public sealed class BattlePassChallengesPanelProgressService;

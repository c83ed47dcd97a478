namespace Zeph.Match;

/// <summary>Remembers the battles of this run.</summary>
[NotBuilt]
public sealed class BattlesInfoService;

namespace Zeph.Net.Pawns;

/// <summary>Damage predicted to reach the local player.</summary>
[NotBuilt]
public sealed class PredictedDamageToLocalSystem;

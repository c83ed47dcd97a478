using Quill.Stats;

namespace Zeph.Net.Pawns;

/// <summary>The use of abilities over the network. So far it only keeps their stats.</summary>
[NotBuilt]
public sealed class AbilityService
{
    readonly Dictionary<uint, StatsController> _Stats = [];

    public void RegisterStats(uint abilityGameId, StatsController stats) => _Stats[abilityGameId] = stats;

    public StatsController? GetStats(uint abilityGameId) => _Stats.GetValueOrDefault(abilityGameId);
}

using Quill.Protocol.Messages;
using Quill.Stats;

namespace Zeph.Net.Pawns;

/// <summary>The stats of each ability of the battle, and the record that is sent to the room with each use. Unknown ids throw.</summary>
public sealed class AbilityService
{
    readonly Dictionary<uint, StatsController> _AbilityStats = [];
    readonly Dictionary<uint, IAbilityData?> _AbilityData = [];

    public void RegisterStats(uint abilityGameId, StatsController stats) => _AbilityStats[abilityGameId] = stats;

    public StatsController GetStats(uint abilityGameId) => _AbilityStats[abilityGameId];

    public void RegisterAbilityData(uint abilityGameId, IAbilityData? data) => _AbilityData[abilityGameId] = data;

    public IAbilityData? GetAbilityData(uint abilityGameId) => _AbilityData[abilityGameId];
}

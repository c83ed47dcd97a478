using Quill.Protocol.Messages;
using Quill.Services;
using Quill.Stats;

namespace Zeph.Net.Pawns;

/// <summary>The stats of each ability of the battle, and the record that goes to the room with its uses. Unknown ids throw.</summary>
public sealed class AbilityService : IUnloadableService
{
    readonly Dictionary<uint, StatsController> _AbilityStats = [];
    readonly Dictionary<uint, IAbilityData> _AbilityData = [];
    readonly Dictionary<uint, int> _PastUses = [];

    public void RegisterStats(uint abilityGameId, StatsController stats) => _AbilityStats[abilityGameId] = stats;

    public StatsController GetStats(uint abilityGameId) => _AbilityStats[abilityGameId];

    public void RegisterAbilityData(uint abilityGameId, IAbilityData data) => _AbilityData[abilityGameId] = data;

    public IAbilityData GetAbilityData(uint abilityGameId) => _AbilityData[abilityGameId];

    /// <summary>Keeps when an ability was last used before its player came back, until its ship is there.</summary>
    public void RememberUse(uint abilityGameId, int timestamp) => _PastUses[abilityGameId] = timestamp;

    public bool TryRecallUse(uint abilityGameId, out int timestamp) => _PastUses.Remove(abilityGameId, out timestamp);

    public void Unload()
    {
        _PastUses.Clear();
        _AbilityStats.Clear();
        _AbilityData.Clear();
    }
}

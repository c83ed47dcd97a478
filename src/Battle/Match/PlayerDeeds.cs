using Quill.Protocol;

namespace Zeph.Match;

/// <summary>What a player has done in the battle, as this game has seen it: the room counts damage only.</summary>
public sealed class PlayerDeeds
{
    /// <summary>An aircraft keeps its id from launch to launch, and each loss is a kill.</summary>
    public Dictionary<PawnType, int> Kills { get; init; } = [];

    /// <summary>The pawns that others have finished off.</summary>
    public HashSet<uint> Assisted { get; init; } = [];
    public Dictionary<StatusEffectType, int> StatusEffects { get; init; } = [];
    public int Crits { get; set; }

    internal bool IsSound => Crits >= 0 && Kills.Values.Concat(StatusEffects.Values).All(count => count >= 0);
}

using Quill.Extensions;

namespace Quill.Referee.Damage;

/// <summary>One row of the room's health table.</summary>
public sealed class DamageableState(uint gameId, float maxHealth)
{
    /// <summary>The timestamp of an entity that has not changed yet.</summary>
    public const int NeverChanged = int.MinValue;

    public uint GameEntityID => gameId;
    public float HealthAmount { get; internal set; } = maxHealth;
    public float MaxHealth { get; internal set; } = maxHealth;

    /// <summary>The maximum before any stat modification.</summary>
    public float BaseMaxHealth { get; } = maxHealth;

    /// <summary>Who caused the last death. 0 before the first death, and kept after a respawn.</summary>
    public uint KillerGameId { get; internal set; }
    public int LastChangeTimestamp { get; internal set; } = NeverChanged;
    public bool IsAlive => HealthAmount > 0;

    /// <summary>Keeps the latest time, since reports arrive in any order.</summary>
    internal void NoteChange(int timestamp)
    {
        if (LastChangeTimestamp == NeverChanged || LastChangeTimestamp.TimeStampsDelta(timestamp) > 0)
            LastChangeTimestamp = timestamp;
    }
}

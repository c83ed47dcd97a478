using Quill.Extensions;

namespace Quill.Referee.Damage;

/// <summary>One row of the room's health table.</summary>
public sealed class DamageableState(uint gameId, float maxHealth)
{
    /// <summary>The timestamp of an entity that nothing has happened to.</summary>
    public const int NeverChanged = int.MinValue;

    public uint GameEntityID => gameId;
    public float HealthAmount { get; internal set; } = maxHealth;
    public float MaxHealth { get; internal set; } = maxHealth;

    /// <summary>The maximum before any stat modification.</summary>
    public float BaseMaxHealth { get; } = maxHealth;

    /// <summary>Who dealt the last death: 0 before the first, and it outlasts a respawn.</summary>
    public uint KillerGameId { get; internal set; }
    public int LastChangeTimestamp { get; internal set; } = NeverChanged;
    public bool IsAlive => HealthAmount > 0;

    /// <summary>Keeps the newest time, since reports arrive in any order.</summary>
    internal void NoteChange(int timestamp)
    {
        if (LastChangeTimestamp == NeverChanged || LastChangeTimestamp.TimeStampsDelta(timestamp) > 0)
            LastChangeTimestamp = timestamp;
    }
}

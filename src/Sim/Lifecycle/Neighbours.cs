using Quill.Protocol;

namespace Zeph.Lifecycle;

/// <summary>Knows which bots this client runs.</summary>
public interface IBotControl
{
    bool IsControlledByLocalPlayer(byte botShortPlayerId);
}

/// <summary>Counts who did what to whom.</summary>
public interface IDamageStatistics
{
    /// <param name="damage">The change of health: negative for damage.</param>
    void AddDamage(uint targetGameId, uint dealerSourceId, float damage);

    void AddHit(uint targetGameId, uint hitSourceId);
    void AddCrit(byte shortPlayerId);
    void AddStatusEffect(StatusEffectType type, byte shortPlayerId);
}

/// <summary>Lets the player feel the hits on the pawn that they control.</summary>
public interface IHitFeedback
{
    /// <param name="damageNormilazed">The share of the target's full health.</param>
    void AddHit(uint targetGameId, float damageNormilazed);
}

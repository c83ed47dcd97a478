using Quill.Protocol;
using Vantor.Entities;
using Zeph.Items;

namespace Zeph.Signals;

/// <summary>A spawned pawn is complete; <c>ItemId</c> is its item template.</summary>
public readonly record struct SpawnSignal(
    PawnTypeData PawnTypeData, byte ShortPlayerId, byte TeamId, uint GameId, string ItemId, Entity Entity);

/// <summary>The projectile, drone or charge <c>SourceId</c> has hit and damaged its target.</summary>
public readonly record struct DamageSignal(uint SourceId, uint TargetId, bool IsCrit);

/// <summary>The projectile <c>SourceId</c> has put a status effect on its target.</summary>
public readonly record struct AddStatusEffectSignal(StatusEffectType StatusEffectType, uint SourceId, uint TargetId);

/// <summary>Something with health has died. It still has its control tags and game id while this signal is delivered.</summary>
public readonly record struct DeadSignal(Entity Entity, byte ShortPlayerId, byte TeamId, uint GameId);

/// <summary>The room has named the killer of a victim, once for each victim.</summary>
public readonly record struct KillSignal(uint VictimId, uint DealerId);

/// <summary>A submarine has dived or surfaced.</summary>
/// <param name="HasDived">True when the submarine surfaces after a dive, false when it dives.</param>
public readonly record struct DiveSignal(Entity Entity, bool HasDived);

using Quill.Protocol;
using TamberLib.Fleet.Equipment;
using TamberLib.Progress.Battles;

namespace Zeph.Signals;

/// <summary>A kill, a status effect or a critical hit has been credited to a player.</summary>
public readonly record struct AchievementUpdateSignal(byte playerShortId);

/// <summary>The local player's achievements differ from those last shown.</summary>
public readonly record struct NewAchievementSignal;

/// <summary>The damage statistics have processed a kill.</summary>
public readonly record struct KillAnalyzeSignal(uint VictimId, uint DealerId);

/// <summary>Once a frame for each target that the local player has damaged, with the sum since the last frame.</summary>
public readonly record struct LastTakenDamageSignal(byte DamageDealerPlayerId, uint TargetGameId, float Damage);

/// <summary>Once a frame for each target that the local player has hit.</summary>
public readonly record struct TakenHitSignal(uint DamageDealerId, uint TargetGameId);

/// <summary>The local player has earned one step of an achievement counter.</summary>
public readonly record struct LocalPlayerApplyAchievementSignal(AchievementType Type);

/// <summary>The local player has damaged another player's pawn with anything but an automatic weapon.</summary>
public readonly record struct LocalPlayerApplyDamageSignal(float Amount, PawnSubtype PawnSubtype, EquipmentSlotType EquipmentSlotType);

/// <summary>The room has been asked to activate an ability.</summary>
public readonly record struct UseAbilityStatisticSignal(uint AbilityGameId);

/// <summary>A snapshot has brought a newly spawned squadron.</summary>
public readonly record struct SpawnSquadronStatisticSignal(uint SquadronId);

/// <summary>At the end of a battle, once for each achievement that the local player has earned.</summary>
public readonly record struct LocalPlayerAchievementBattleResultSignal(AchievementType Type, int Amount);

/// <summary>
/// Sent at the end of a battle with the local player's damage for one type of weapon. That of aircraft also counts for the same weapon on
/// ships.
/// </summary>
public readonly record struct LocalPlayerApplyDamageBattleResultWeaponSlotSignal(float Amount, EquipmentSlotType SlotType);

/// <summary>
/// Sent at the end of a battle with the local player's damage for one class of pawn. Damage from aircraft also counts for their ship.
/// </summary>
public readonly record struct LocalPlayerApplyDamageBattleResultPawnTypeSignal(float Amount, PawnSubtype PawnType);

/// <summary>At the end of a battle, last of the damage results, the local player's whole damage.</summary>
public readonly record struct LocalPlayerApplyDamageBattleResultSignal(float Amount);

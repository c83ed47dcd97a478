/*
 * Keeps the serialized shape of former commands without any way to run them. The records do not
 * implement ICommand, so Send does not accept them, and they have no Run method.
 */
using TamberLib.Progress.Battles;

namespace TamberLib.State.Commands;

// Logs and peers may still hold these records, but they are not commands: their ids run nothing, and must not be used again.

[MessagePackObject]
[UnusedByGame]
public sealed record OffersModule_AddTrigger([property: Key(1)] string? trigger, [property: Key(2)] long triggerLifeTime);

[MessagePackObject]
[UnusedByGame]
public sealed record OffersModule_OfferCooldownTimerExpired([property: Key(1)] string? offerId);

[MessagePackObject]
[UnusedByGame]
public sealed record OffersModule_OfferLifetimeTimerExpired([property: Key(1)] string? offerId);

[MessagePackObject]
[UnusedByGame]
public sealed record OffersModule_PurgeOffer([property: Key(1)] string? offerId);

[MessagePackObject]
[UnusedByGame]
public sealed record OffersModule_RefreshOffers;

/// <summary>
/// The descriptor is stored inside the record, so a change to the keys of BattleResultDescriptor
/// also changes how old records read.
/// </summary>
[MessagePackObject]
[UnusedByGame]
public sealed record PlayerStatisticsModule_AddBattleStatistics([property: Key(1)] BattleResultDescriptor? battleDescriptor);

[MessagePackObject]
[UnusedByGame]
public sealed record RandomModule_Random;

[MessagePackObject]
[UnusedByGame]
public sealed record ShipSlotsEquipmentModule_EquipItem([property: Key(1)] string? itemId, [property: Key(2)] string? slotId);

[MessagePackObject]
[UnusedByGame]
public sealed record ShipSlotsEquipmentModule_UnequipItem([property: Key(1)] string? itemId);

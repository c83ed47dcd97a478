using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;

namespace TamberLib.Progress.BattlePass;

/// <summary>Excludes daily challenges for which the player has no ship from the draw.</summary>
public interface IChallengeFilter
{
    /// <summary>Whether the challenge may be drawn, according to the last look at the fleet.</summary>
    bool TryFilter(BattlePassDailyChallenge challenge);

    /// <summary>Looks at the fleet again.</summary>
    void UpdateFilterData();
}

/// <summary>Accepts every challenge.</summary>
public sealed class NoneChallengeFilter : IChallengeFilter
{
    public bool TryFilter(BattlePassDailyChallenge challenge) => true;

    public void UpdateFilterData() { }
}

/// <summary>Requires a ship of a class.</summary>
public sealed class HasShipTypeChallengeFilter : IChallengeFilter
{
    [Dependency] readonly ShipModule _ShipModule = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;

    HashSet<string> _AvailableShipSubTypes = [];

    public bool TryFilter(BattlePassDailyChallenge challenge) => _AvailableShipSubTypes.Contains(challenge.FilterParameter);

    public void UpdateFilterData() =>
        _AvailableShipSubTypes = [.. _ShipModule.ShipItems.Select(_InventoryModule.GetTemplateId).Select(_ShipModule.GetPawnSubType)];
}

/// <summary>Requires a ship with a slot of a type.</summary>
public sealed class HasEquipmentSlotChallengeFilter : IChallengeFilter
{
    [Dependency] readonly ShipModule _ShipModule = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly ShipSlotsEquipmentModule _ShipSlotsEquipmentModule = null!;

    HashSet<EquipmentSlotType> _AvailableSlotsTypes = [];

    public bool TryFilter(BattlePassDailyChallenge challenge) =>
        Enum.TryParse(challenge.FilterParameter, out EquipmentSlotType type) && _AvailableSlotsTypes.Contains(type);

    public void UpdateFilterData() => _AvailableSlotsTypes = [.. _ShipModule.ShipItems.SelectMany(SlotsOf).Select(slot => slot.SlotType)];

    List<EquipmentSlotDef> SlotsOf(string shipId) => _ShipSlotsEquipmentModule.SlotsOf(_InventoryModule.GetTemplateId(shipId));
}

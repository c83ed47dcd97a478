/*
 * Offers the commands that equip, upgrade and merge items and choose the starting ship. Each
 * wrapper only builds a record and passes it to Send, and the change happens when the record's Run
 * calls the module. Results come back the same way, so wrappers whose result is more than a bool
 * also name the value to return when the command is refused.
 */
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Ships;
using TamberLib.Fleet.Upgrades;

namespace TamberLib.State.Commands;

public static partial class SharedLogicCommand
{
    public static class EquipmentModule
    {
        /// <summary>
        /// A refused command gives false, the same as a false from the module.
        /// </summary>
        [SharedCommand]
        public static bool EquipItem(string itemId, string itemHostId) => Send(new EquipmentModule_EquipItem(itemId, itemHostId));

        [SharedCommand]
        public static bool UnEquipItem(string itemId, string itemHostId) => Send(new EquipmentModule_UnEquipItem(itemId, itemHostId));
    }

    public static class StartShipModule
    {
        [SharedCommand]
        public static void SelectedStartCamouflage(string? startCamouflage) =>
            Send(new StartShipModule_SelectedStartCamouflage(startCamouflage));

        [SharedCommand]
        public static bool AddStartShip(string shipModelId) => Send(new StartShipModule_AddStartShip(shipModelId));
    }

    public static class UpgradeItemModule
    {
        /// <summary>
        /// Without the explicit fallback, a refusal would return whichever enum member has the
        /// value 0 and could pass for a real outcome.
        /// </summary>
        [SharedCommand]
        public static UpUpgradeChanceResult AddUpgradeChance(string itemId, string statId) =>
            Send(new UpgradeItemModule_AddUpgradeChance(itemId, statId), whenRefused: UpUpgradeChanceResult.Error);

        [SharedCommand]
        public static UpgradeResult Upgrade(string itemId, string statId, int targetLevel) =>
            Send(new UpgradeItemModule_Upgrade(itemId, statId, targetLevel), whenRefused: UpgradeResult.Error);
    }

    public static class ItemMergeModule
    {
        /// <summary>
        /// The fallback is a complete response with an empty collection, so callers can read it
        /// like one from the module.
        /// </summary>
        [SharedCommand]
        public static MergeItemResponse MergeItems(string mainItemId, string secondaryItemId) =>
            Send(new ItemMergeModule_MergeItems(mainItemId, secondaryItemId), whenRefused: new MergeItemResponse(MergeResult.Error, []));
    }
}

/// <summary>
/// Both arguments are strings, so swapping the two key numbers would still decode stored commands,
/// but with item and host exchanged.
/// </summary>
[MessagePackObject]
public sealed record EquipmentModule_EquipItem([property: Key(1)] string itemId, [property: Key(2)] string itemHostId)
    : ICommand<EquipmentModule, bool>
{
    public bool Run(EquipmentModule module) => module.EquipItem(itemId, itemHostId);
}

[MessagePackObject]
public sealed record EquipmentModule_UnEquipItem([property: Key(1)] string itemId, [property: Key(2)] string itemHostId)
    : ICommand<EquipmentModule, bool>
{
    public bool Run(EquipmentModule module) => module.UnEquipItem(itemId, itemHostId);
}

/// <summary>
/// Null is a permitted argument and reaches the module unchanged.
/// </summary>
[MessagePackObject]
public sealed record StartShipModule_SelectedStartCamouflage([property: Key(1)] string? startCamouflage) : ICommand<StartShipModule>
{
    public void Run(StartShipModule module) => module.SelectedStartCamouflage(startCamouflage);
}

[MessagePackObject]
public sealed record StartShipModule_AddStartShip([property: Key(1)] string shipModelId) : ICommand<StartShipModule, bool>
{
    public bool Run(StartShipModule module) => module.AddStartShip(shipModelId);
}

[MessagePackObject]
public sealed record UpgradeItemModule_AddUpgradeChance([property: Key(1)] string itemId, [property: Key(2)] string statId)
    : ICommand<UpgradeItemModule, UpUpgradeChanceResult>
{
    public UpUpgradeChanceResult Run(UpgradeItemModule module) => module.AddUpgradeChance(itemId, statId);
}

/// <summary>
/// The caller fixes the target level when it gives the command, so a replay asks for the same level
/// instead of working out a new one.
/// </summary>
[MessagePackObject]
public sealed record UpgradeItemModule_Upgrade(
    [property: Key(1)] string itemId, [property: Key(2)] string statId, [property: Key(3)] int targetLevel)
    : ICommand<UpgradeItemModule, UpgradeResult>
{
    public UpgradeResult Run(UpgradeItemModule module) => module.Upgrade(itemId, statId, targetLevel);
}

/// <summary>
/// The keys tell the main item from the secondary one, so their numbers must stay as they are for
/// logged merges.
/// </summary>
[MessagePackObject]
public sealed record ItemMergeModule_MergeItems([property: Key(1)] string mainItemId, [property: Key(2)] string secondaryItemId)
    : ICommand<ItemMergeModule, MergeItemResponse>
{
    public MergeItemResponse Run(ItemMergeModule module) => module.MergeItems(mainItemId, secondaryItemId);
}

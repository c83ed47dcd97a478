using TamberLib.Fleet.Inventory;

namespace TamberLib.Fleet.Equipment;

/// <summary>A rank says how strong an item is. A ship's rank is its own share plus the ranks of everything fitted to it.</summary>
public sealed class ItemRankModule(ISharedLogic logic) : SharedLogicModule<ItemRankModuleState>(logic)
{
    [Dependency] readonly ShipSlotsEquipmentModule _ShipSlotsEquipmentModule = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly EquipmentModule _EquipmentModule = null!;

    /// <summary>The template's own share; 0 for no template.</summary>
    public decimal GetSimpleTemplateRank(string? templateId) =>
        string.IsNullOrEmpty(templateId) ? 0 : _InventoryModule.GetTemplateItemDef<ZephInventoryItemDef>(templateId)?.Rank ?? 0;

    /// <summary>The template's rank; a ship's includes the equipment that it comes with.</summary>
    public decimal GetTemplateRank(string templateId) =>
        GetTemplatesRank([templateId, .. _ShipSlotsEquipmentModule.SlotsOf(templateId).Select(slot => slot.DefaultItem)]);

    /// <summary>The instance's rank; a ship's includes what the player has fitted.</summary>
    public decimal GetItemRank(string instanceId)
    {
        string templateId = _InventoryModule.GetTemplateId(instanceId);
        return GetTemplatesRank([templateId, .. _ShipSlotsEquipmentModule.SlotsOf(templateId).Select(FittedTemplate)]);
    }

    /// <summary>The sum of the templates' own shares.</summary>
    public decimal GetTemplatesRank(IEnumerable<string?>? templateIds) => templateIds?.Sum(GetSimpleTemplateRank) ?? 0;

    string? FittedTemplate(EquipmentSlotDef slot) =>
        _EquipmentModule.GetSlotState(slot.Id) is { } fitted ? _InventoryModule.GetTemplateId(fitted.ItemId) : null;
}

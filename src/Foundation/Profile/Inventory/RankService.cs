using TamberLib.Fleet.Equipment;

namespace Zeph.Profile.Inventory;

/// <summary>The ranks of ships and items, for screens and matchmaking.</summary>
public sealed class RankService
{
    [Dependency] readonly ItemRankModule _ItemRankModule = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;

    /// <param name="tryFromItem">For a ship that the player owns, uses the fitted equipment instead of the default.</param>
    /// <param name="simple">Uses only the template's own share.</param>
    public float GetRank(string templateId, bool tryFromItem, bool simple = false)
    {
        if (simple)
            return (float)_ItemRankModule.GetSimpleTemplateRank(templateId);
        if (tryFromItem && _InventoryService.GetFirstOrDefaultItemId(templateId) is { } itemId)
            return (float)_ItemRankModule.GetItemRank(itemId);
        return (float)_ItemRankModule.GetTemplateRank(templateId);
    }

    /// <summary>The sum of the templates' own shares.</summary>
    public float GetTemplatesRank(IEnumerable<string?> templateIds) => (float)_ItemRankModule.GetTemplatesRank(templateIds);
}

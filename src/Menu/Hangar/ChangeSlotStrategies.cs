using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Profile.Inventory;
using Zeph.Shop;

namespace Zeph.Hangar;

/// <summary>Which templates the slot screen offers for sale beside the player's own items.</summary>
public interface IChangeSlotStrategy
{
    int RecommendationsCount { get; }

    /// <summary>The best first.</summary>
    List<string> GetRelevantItems(EquipmentSlotDef slot, string shipId);
}

/// <summary>Recommends only items that are sold and not in the slot already, and of which the player has no spare one.</summary>
public abstract class ChangeSlotStrategy : IChangeSlotStrategy
{
    [Dependency] protected readonly InventoryService _InventoryService = null!;
    [Dependency] protected readonly ShopService _ShopService = null!;
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;

    public abstract int RecommendationsCount { get; }

    public abstract List<string> GetRelevantItems(EquipmentSlotDef slot, string shipId);

    protected string? CurrentModel(EquipmentSlotDef slot) =>
        _ShipSlotsEquipmentService.GetEquippedItemId(slot.Id) is { } itemId ? _InventoryService.GetTemplateId(itemId) : null;

    protected IEnumerable<ZephInventoryItemDef> Candidates(EquipmentSlotDef slot) =>
        from model in _ShipSlotsEquipmentService.ModelItemsForSlot.GetValueOrDefault(slot.SlotType) ?? []
        where model != CurrentModel(slot) && _ShopService.GetPurchaseDef(model) is not null
        where _InventoryService.GetItemIds(model).All(_ShipSlotsEquipmentService.IsEquipped)
        select _InventoryService.ZephInventoryDefsDict[model];
}

/// <summary>
/// Offers what is at least as good as the fitted item, but does not yet raise the ship to stronger opponents. A gun against missiles is no
/// substitute for one against aircraft, nor the other way round: few ships have a second one.
/// </summary>
public sealed class DefaultChangeSlotStrategy : ChangeSlotStrategy
{
    /// <summary>A rank that is lower by no more than this still counts as equal.</summary>
    const float Tolerance = 0.01f;

    [Dependency] readonly RankService _RankService = null!;

    public override int RecommendationsCount => 3;

    /// <summary>Models that keep the ship below her next whole rank, otherwise below the one after, otherwise the next best one.</summary>
    public static List<string> Pick(IReadOnlyList<(string Model, float Rank)> ordered, float shipRank, float fittedRank)
    {
        float goal = MathF.Floor(shipRank + Tolerance) + 1 - (shipRank - fittedRank);
        return Band(goal) ?? Band(goal + 1) ?? [.. ordered.Where(each => each.Rank > goal).Take(1).Select(each => each.Model)];

        List<string>? Band(float below)
        {
            var models = ordered.Where(each => each.Rank >= fittedRank - Tolerance && each.Rank < below).ToList();
            return models.Count > 0 ? models.ConvertAll(each => each.Model) : null;
        }
    }

    public override List<string> GetRelevantItems(EquipmentSlotDef slot, string shipId)
    {
        string? fitted = CurrentModel(slot);
        var ordered =
            from def in Candidates(slot)
            where fitted is null || TargetsOf(def.Id) == TargetsOf(fitted)
            orderby !IsAvailable(def.Id), RankOf(def.Id), def.Rarity
            select (def.Id, RankOf(def.Id));
        return Pick([.. ordered], RankOf(_InventoryService.GetTemplateId(shipId)), RankOf(fitted));
    }

    bool IsAvailable(string model) => _ShopService.CheckAvailability(model, out _);

    static FocusTargetType? TargetsOf(string model) => (ItemCatalogue.Shipped.Find(model) as WeaponItem)?.Stats.FocusTargetType;

    float RankOf(string? model) => model is null ? 0 : _RankService.GetRank(model, tryFromItem: true);
}

/// <summary>Offers every camouflage.</summary>
public sealed class CamouflageChangeSlotStrategy : ChangeSlotStrategy
{
    public override int RecommendationsCount => int.MaxValue;

    public override List<string> GetRelevantItems(EquipmentSlotDef slot, string shipId) =>
        [.. Candidates(slot).OrderBy(def => def.Rank).ThenBy(def => def.Rarity).Select(def => def.Id)];
}

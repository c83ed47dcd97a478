/*
 * Builds a panel with one ship's card, its figures and small cards for up to four of its items.
 * The constructor lays out the containers once; after that ApplyStats from the base class fills
 * the figures and SetupItems the cards, independently of each other. The shorter SetupItems
 * overloads only find the item ids and pass them to the last one. That one hands the previous
 * cards back to the card service first, so the same block can be set up again for another ship.
 */
using TamberLib.Fleet.Inventory;
using Zeph.Cards;
using Zeph.Online.Backend;
using Zeph.Profile.Inventory;
using static TamberLib.Fleet.Inventory.InventoryItemSubtype;

namespace Zeph.Social.Profiles;

/// <summary>One ship with its figures and the best of what it carries.</summary>
public sealed class ShipStatisticBlock : StatisticBlock
{
    /// <summary>
    /// 145 + 2 * 12 = 169, so the ship's card fits with the padding above and below it.
    /// </summary>
    public const float Height = ShipCardHeight + 2 * Padding;

    const float ShipCardHeight = 145, ItemCardHeight = 90, Padding = 12;
    const int MaxItems = 4;

    /// <summary>The order among items of the same rarity; types that are not listed come last.</summary>
    static readonly InventoryItemSubtype[] _DesiredOrder =
    [
        FlamethrowerSatellite, ScoutSatellite, SupportSatellite, Bomber, Fighter, Drone, InventoryItemSubtype.Landing, Vtol, Helicopter,
        StrategicMissile, GuidedMissile, Cannon, Turret, Mortar, UnguidedTorpedo, AntiAirMissile, AntiAirTurret, AutoCannon, Camouflage,
    ];

    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly RankService _RankService = null!;

    readonly RectTransform _ShipCardRoot, _ItemsCardsRoot;

    public ShipStatisticBlock(IElement parent)
    {
        parent.Plate(Palette.Line.WithAlpha(0.06f), Metrics.PanelCorner).Sized(0, Height).AsRow(24, Padding).Named("ship")
            .Add(this);
        Connect();
        _ShipCardRoot = this.Row();
        var right = this.Column(6).Grow();
        BuildFigures(right.Row(12), figureSize: 20);
        _ItemsCardsRoot = right.Row(10).Sized(0, ItemCardHeight);
    }

    /// <summary>The ship's card first.</summary>
    public List<ItemCardView> ItemCardViews { get; } = [];

    /// <summary>
    /// A profile without a ship configuration gives an empty list, and then only the ship's card
    /// appears.
    /// </summary>
    public void SetupItems(PlayerProfileData profile, string shipId) => SetupItems(shipId, profile.ShipConfiguration?.ItemsModelIds ?? []);

    /// <summary>Shows what is mounted on the player's own ship.</summary>
    public void SetupItems(string shipId) => SetupItems(shipId, [.. _ShipSlotsEquipmentService.TemplatesAboard(shipId)]);

    /// <param name="itemIds">Items that this version does not know are left out: another player's game may be newer.</param>
    public void SetupItems(string shipId, IReadOnlyList<string> itemIds)
    {
        // The list is not cleared in this method, so the ship's card comes first only because
        // PushAll is relied on to empty it.
        _ItemCardViewService.PushAll(ItemCardViews);
        // The rank takes in every id that was passed, including those that get no card below.
        float rank = _RankService.GetTemplatesRank([shipId, .. itemIds]);
        var ship = _ItemCardViewService.Pop(shipId, _ShipCardRoot, type: ItemCardType.ItemViewMedium_Long, delivery: itemIds, rank: rank);
        ItemCardViews.Add(ship.WithHeight(ShipCardHeight));
        // Unknown ids become null in the lookup and OfType drops them. Camouflage sorts as
        // Rarity.None, whatever its own rarity. Within a rarity the index in _DesiredOrder
        // decides: a Bomber (3) precedes a Cannon (11), and an unlisted type gets 19, the array's
        // length. Remaining ties keep the order of itemIds, and an id that occurs twice can take
        // two places.
        var best = itemIds.Select(_InventoryService.ZephInventoryDefsDict.GetValueOrDefault).OfType<ZephInventoryItemDef>()
            .OrderByDescending(item => item.ItemSubType == Camouflage ? Rarity.None : item.Rarity)
            .ThenBy(item => _DesiredOrder.IndexOf(item.ItemSubType) is >= 0 and var place ? place : _DesiredOrder.Length)
            .Take(MaxItems);
        foreach (var item in best)
        {
            var card = _ItemCardViewService.Pop(item.Id, _ItemsCardsRoot, type: ItemCardType.ItemViewSmall);
            ItemCardViews.Add(card.WithHeight(ItemCardHeight));
        }
    }
}

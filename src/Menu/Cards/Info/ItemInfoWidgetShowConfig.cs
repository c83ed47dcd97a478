using TamberLib.Fleet.Inventory;

namespace Zeph.Cards.Info;

/// <summary>The blocks that a screen wants in its pane. Each preset is a new copy, which the screen may change.</summary>
public sealed record ItemInfoWidgetShowConfig
{
    /// <summary>For the screen on which an owned item is upgraded.</summary>
    public static ItemInfoWidgetShowConfig Manage => new()
    {
        ShowItemImage = true, ShowStatsView = true, ShowUpgradeStatsView = true, ShowSlots = true, ShowAbilities = true,
        ShowLevelView = true, ShowMerge = true, ShowExternalStat = true,
    };

    /// <summary>For a ship that is seen beside the pane.</summary>
    public static ItemInfoWidgetShowConfig Choose => SlotChange with { ShowItemImage = false, ShowExternalStat = true };

    public static ItemInfoWidgetShowConfig SlotChange =>
        new() { ShowItemImage = true, ShowStatsView = true, ShowSlots = true, ShowAbilities = true, ShowDescription = true };

    public static ItemInfoWidgetShowConfig Merge => new() { ShowItemImage = true, ShowAbilities = true, ShowTierUpgrade = true };

    public static ItemInfoWidgetShowConfig Reward => new() { ShowItemCount = true, ShowStatsView = true, ShowDescription = true };

    /// <summary>Off for a screen that shows the item's name elsewhere.</summary>
    public bool ShowHeader { get; set; } = true;

    public bool ShowItemImage { get; set; }
    public bool ShowItemCount { get; set; }
    public bool ShowStatsView { get; set; }
    public bool ShowUpgradeStatsView { get; set; }
    public bool ShowItemBonus { get; set; }
    public bool ShowSlots { get; set; }
    public bool ShowAbilities { get; set; }
    public bool ShowDescription { get; set; }
    public bool ShowLevelView { get; set; }
    public bool ShowMerge { get; set; }
    public bool ShowTierUpgrade { get; set; }

    /// <summary>What a ship's escorts add to its stats.</summary>
    public bool ShowExternalStat { get; set; }

    /// <summary>The blocks to show for a type of item: some only if the screen wants them, some always, the rest never.</summary>
    public ItemInfoWidgetShowConfig For(InventoryItemType type)
    {
        var none = new ItemInfoWidgetShowConfig { ShowHeader = ShowHeader };
        var pictured = none with { ShowItemImage = ShowItemImage, ShowDescription = ShowDescription };
        var unit = pictured with
        {
            ShowStatsView = true, ShowSlots = ShowSlots, ShowAbilities = ShowAbilities, ShowMerge = ShowMerge,
            ShowTierUpgrade = ShowTierUpgrade,
        };
        return type switch
        {
            InventoryItemType.Currency => none with { ShowItemCount = ShowItemCount, ShowDescription = ShowDescription },
            InventoryItemType.Ship => this with { ShowItemCount = false, ShowMerge = false, ShowTierUpgrade = false },
            InventoryItemType.Weapon => pictured with
            {
                ShowStatsView = ShowStatsView, ShowUpgradeStatsView = ShowUpgradeStatsView, ShowLevelView = ShowLevelView,
                ShowAbilities = ShowAbilities,
            },
            InventoryItemType.Pawn => unit,
            InventoryItemType.Satellite => unit with { ShowAbilities = true },
            InventoryItemType.Camouflage => pictured with { ShowDescription = true },
            _ => none,
        };
    }
}

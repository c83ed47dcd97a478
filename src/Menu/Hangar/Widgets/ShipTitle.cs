/*
 * Builds a name above three chips, for rarity, class, and rank with upgrades, and fills them for a
 * template or an owned ship. Show writes everything from the template; ShowOwned builds on it and
 * then replaces the rank and the upgrades.
 */
using Zeph.Cards;
using Zeph.Cards.Info;
using Zeph.Items.Stats;
using Zeph.Profile.Inventory;
using static Zeph.Localization.Constants.SharedStringKeys;

namespace Zeph.Hangar.Widgets;

/// <summary>A ship's name with her rarity, class, rank and upgrades, legible over sea and sky.</summary>
public sealed class ShipTitle : ScreenWidget
{
    const float ChipHeight = 34;

    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly UpgradeItemsService _UpgradeItemsService = null!;
    [Dependency] readonly RankService _RankService = null!;
    [Dependency] readonly StatsService _StatsService = null!;

    readonly Text _Name, _Rarity, _Class, _Upgrades;
    readonly Shape _Chip;
    readonly Icon _ClassIcon;
    readonly ItemRankView _Rank;

    public ShipTitle(IElement parent, TextStyle nameStyle, Align across = Align.Start)
    {
        parent.Column(6, across: across).Named("title").Add(this);
        _Name = this.Label("", nameStyle).Rimmed();
        var row = this.Row(4);
        _Chip = Chip(row);
        // The plate starts in the same dark colour as this text, which becomes legible once Show
        // has given the plate the colour of the rarity.
        _Rarity = _Chip.Label("", TextStyle.Label, Palette.Ink900);

        // The class is the chip that gives way: it grows into free width, and a long class name
        // shrinks to fit.
        var kind = Chip(row).Grow();
        _ClassIcon = kind.Icon("ship");
        _Class = kind.Label("", TextStyle.Label).Grow();
        _Class.Overflow = TextOverflow.Shrink;

        var grade = Chip(row).WithHint("Menu/ItemInfo/RankHint");
        grade.Label("", TextStyle.Label, Palette.TextMid).Says("Hangar/Rank");
        _Rank = new ItemRankView(grade);
        _Upgrades = grade.Label("", TextStyle.Figure(18), Palette.Warn);
        Connect();
    }

    /// <param name="newRank">What the rank would be after a change; 0 for none.</param>
    public void ShowOwned(string shipId, float newRank = 0)
    {
        string modelId = _InventoryService.GetTemplateId(shipId);
        int upgrades = _UpgradeItemsService.GetAllUpgradeCount(shipId, withEquippedItems: true);
        // Has to run before the lines below, since it sets the template's rank and hides the
        // upgrades; run last, it would wipe the owned values.
        Show(modelId);
        _Rank.Setup(_RankService.GetRank(modelId, tryFromItem: true), newRank);
        // The count takes in upgrades of the equipped items too. At 0 the label is hidden.
        _Upgrades.Shown(upgrades > 0).Value = $"<icon=upgrade>{upgrades}";
    }

    /// <summary>Shows a new ship, without upgrades.</summary>
    public void Show(string modelId)
    {
        var def = _InventoryService.ZephInventoryDefsDict[modelId];
        _Name.Says(GetItemNameKey(modelId));
        _Chip.Color = Palette.OfRarity(def.Rarity.ToString());
        // Colour and text are both looked up by the name of the rarity, so a new rarity needs an
        // entry for each.
        _Rarity.Says("Rarity/" + def.Rarity);
        _ClassIcon.IconName = GameIcons.OfItem(modelId);
        _Class.Says(ItemTypeInfoView.TypeKeyOf(def, _StatsService)!);
        _Rank.Setup(_RankService.GetRank(modelId, tryFromItem: false));
        _Upgrades.Shown(false);
    }

    static Shape Chip(IElement row) =>
        row.Plate(Palette.Ink900.WithAlpha(0.84f), Contour.Raked(5)).Sized(0, ChipHeight).AsRow(8, new Insets(12, 0));
}

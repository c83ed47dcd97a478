using TamberLib.Fleet.Inventory;
using Zeph.Items.Stats;
using Zeph.UI.Animations;
using static Zeph.Localization.Constants.MenuStringKeys;

namespace Zeph.Cards.Info;

/// <summary>The head of an item's description: its name, rarity, type, rank and upgrades.</summary>
public sealed class ItemTypeInfoView : Widget
{
    const float ChipHeight = 28;
    const float FlashSeconds = 0.7f;

    readonly Text _ItemNameText, _RarityText, _TypeText;
    readonly FlashFXText _UpgradeText;
    readonly RectTransform _RankGroup;
    readonly ItemRankView _ItemRankView;
    readonly RarityPips _Pips;
    readonly Shape _RarityChip;
    readonly Icon _TypeIcon;
    string? _ItemId;
    int _UpgradeCount;

    public ItemTypeInfoView(IElement parent)
    {
        parent.Column(8).Named("type").Add(this);
        var title = this.Row(12);
        _ItemNameText = title.Label("", TextStyle.WindowTitle).Fitted().Grow();
        _UpgradeText = FlashFXText.Build(title, TextStyle.Figure(20), FlashSeconds).WithHint("Menu/ItemInfo/UpgradePoints");
        _UpgradeText.SetupColor(Palette.Warn, Color.White);

        var grade = this.Row(10);
        _RarityChip = grade.Plate(Color.Clear, Contour.Raked(4)).Sized(0, ChipHeight).AsRow(padding: new Insets(14, 0)).Shown(false);
        _RarityText = _RarityChip.Label("", TextStyle.SmallLabel, Palette.Ink900);
        _Pips = new RarityPips(grade);
        grade.Spacer();
        _RankGroup = grade.Row(8).WithHint("Menu/ItemInfo/RankHint");
        _RankGroup.Label("", TextStyle.SmallLabel, Palette.TextLow).Says("Menu/ItemInfo/Rank");
        _ItemRankView = new ItemRankView(_RankGroup, 20);

        var kind = this.Row(8);
        _TypeIcon = kind.Icon("ship", 22, Palette.TextMid).Shown(false);
        _TypeText = kind.Label("", TextStyle.Label, Palette.TextMid).Shortened().Grow();
    }

    /// <summary>The key of a ship's class, or of the type of any other item; null for what has none.</summary>
    public static string? TypeKeyOf(ZephInventoryItemDef def, StatsService stats) => def.ItemSubType switch
    {
        InventoryItemSubtype.None => null,
        InventoryItemSubtype.Ship when stats.TryGetItemSubtype(def.Id, out var shipClass) => GetShipTypeNameKey(shipClass.ToString()),
        _ when stats.TryGetItemSubtype(def.Id, out var type) => GetItemTypeNameKey(type.ToString()),
        var family => GetItemTypeNameKey(family.ToString()),
    };

    /// <summary>Flashes the number of upgrades if it has grown since the item was last shown.</summary>
    /// <param name="itemId">Null if the player does not own the item.</param>
    public void Setup(string? itemId, string itemName, float itemRank, string? itemType, int upgradeCount)
    {
        bool hasGained = itemId == _ItemId && upgradeCount > _UpgradeCount;
        _ItemId = itemId;
        _UpgradeCount = upgradeCount;
        _UpgradeText.Shown(upgradeCount > 0).Refresh($"<icon=upgrade>{upgradeCount}", hasGained);
        _ItemNameText.Value = itemName;
        _RankGroup.Shown(itemRank > 0);
        _ItemRankView.Setup(itemRank);
        _TypeText.Value = itemType ?? "";
        _TypeText.Object.Parent!.Active = !string.IsNullOrEmpty(itemType);
    }

    public void ShowKind(Rarity rarity, string? typeIcon)
    {
        _RarityChip.Shown(rarity != Rarity.None).Color = Palette.OfRarity(rarity.ToString());
        if (rarity != Rarity.None)
            _RarityText.Says("Rarity/" + rarity);
        _Pips.Show(rarity);
        _TypeIcon.Shown(typeIcon is not null).IconName = typeIcon;
    }
}

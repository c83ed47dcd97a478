using TamberLib.Fleet.Inventory;
using Zeph.Items.Stats;
using Zeph.UI.Animations;
using static Zeph.Localization.Constants.MenuStringKeys;

namespace Zeph.Cards.Info;

/// <summary>The head of an item's description: its name, rarity, type, rank and upgrades.</summary>
public sealed class ItemTypeInfoView : Widget
{
    const float ChipHeight = 28;
    const float TitleLine = 1.25f;
    const float FlashSeconds = 0.7f;

    Text _ItemNameText = null!, _RarityText = null!, _TypeText = null!;
    FlashFXText _UpgradeText = null!;
    RectTransform _RankGroup = null!;
    ItemRankView _ItemRankView = null!;
    RarityPips _Pips = null!;
    Shape _RarityChip = null!;
    Icon _TypeIcon = null!;
    string? _ItemId;
    int _UpgradeCount;

    public static ItemTypeInfoView Build(IElement parent)
    {
        var view = parent.Column(8).Named("type").Add(new ItemTypeInfoView());
        var title = view.Row(12);
        view._ItemNameText = title.Label("", TextStyle.WindowTitle).Sized(0, TextStyle.WindowTitle.Size * TitleLine).Grow();
        view._ItemNameText.Overflow = TextOverflow.Shrink;
        view._UpgradeText = FlashFXText.Build(title, TextStyle.Figure(20), FlashSeconds).WithHint("Menu/ItemInfo/UpgradePoints");
        view._UpgradeText.SetupColor(Palette.Warn, Color.White);

        var grade = view.Row(10);
        view._RarityChip = grade.Plate(Color.Clear, Contour.Raked(4)).Sized(0, ChipHeight).AsRow(padding: new Insets(14, 0)).Shown(false);
        view._RarityText = view._RarityChip.Label("", TextStyle.SmallLabel, Palette.Ink900);
        view._Pips = RarityPips.Build(grade);
        grade.Spacer();
        view._RankGroup = grade.Row(8).WithHint("Menu/ItemInfo/RankHint");
        view._RankGroup.Label("", TextStyle.SmallLabel, Palette.TextLow).Says("Menu/ItemInfo/Rank");
        view._ItemRankView = ItemRankView.Build(view._RankGroup, 20);

        var kind = view.Row(8);
        view._TypeIcon = kind.Icon("ship", 22, Palette.TextMid).Shown(false);
        view._TypeText = kind.Label("", TextStyle.Label, Palette.TextMid).Shortened().Grow();
        return view;
    }

    /// <summary>The key of a ship's class, or of the type of any other item; null for what has none.</summary>
    public static string? TypeKeyOf(ZephInventoryItemDef def, StatsService stats) => def.ItemSubType switch
    {
        InventoryItemSubtype.None => null,
        InventoryItemSubtype.Ship when stats.TryGetItemSubtype(def.Id, out var shipClass) => GetShipTypeNameKey(shipClass.ToString()),
        var type => GetItemTypeNameKey(type.ToString()),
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

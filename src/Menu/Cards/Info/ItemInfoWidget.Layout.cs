/*
 * Builds the element tree of the item pane once and keeps the parts that later refreshes fill.
 * Build is called at the end of Init, because it already reads injected services for pictures and
 * for the highest merge tier. It makes the header, then a scrolling body whose blocks stand in the
 * order of their creation. PaintTile is used again at each refresh to size and colour the header's
 * tile.
 */
using Zeph.UI.Animations;

namespace Zeph.Cards.Info;

public static class ItemInfoBuilding
{
    /// <summary>A pane without a background. Set its size, or let it grow: it scrolls if its contents do not fit.</summary>
    public static ItemInfoWidget ItemInfo(this IElement parent, ItemInfoWidgetShowConfig config) =>
        parent.Column(16).Named("info").Add(new ItemInfoWidget { ShowConfig = config });
}

public sealed partial class ItemInfoWidget
{
    const float TileHeight = 132;
    const float ShipTileWidth = 200;
    const float BlinkSeconds = 0.5f;

    /// <summary>The scroll bar lies in the margin of the surrounding panel, so that rows and header end on one line.</summary>
    const float ScrollLane = 18;

    /// <summary>
    /// These parts are assigned in Build and not in a constructor, so they are null until the first
    /// Setup call, whatever their types say.
    /// </summary>
    RectTransform _Header = null!, _CountPane = null!, _Level = null!, _MergeBlock = null!, _Description = null!;
    Shape _Tile = null!, _TileGlow = null!;
    ItemPicture _Icon = null!, _CountPicture = null!;
    ItemTypeInfoView _ItemTypeInfoView = null!;
    Text _LevelCaption = null!, _LevelText = null!, _CountText = null!, _DescriptionText = null!;
    Bar _LevelBar = null!;
    ScrollView _ScrollRect = null!;
    ItemBonusView _ItemEventBonusView = null!, _ItemBattleBonusView = null!;
    BlinkingHandler _BlinkingHandler = null!;
    ItemStatUpgradeView _MergeLevelView = null!;
    ItemTierUpgradeWidget _ItemTierUpgradeWidget = null!;
    InfoList<ItemStatUpgradeView> _UpgradeViews = null!;
    InfoList<ItemStatView> _StatViews = null!;
    InfoList<ItemSlotView> _SlotViews = null!;
    InfoList<ItemAbilityView> _AbilityViews = null!;
    InfoList<ItemStatInfoView> _InfoViews = null!;

    /// <summary>Null before the first item is shown.</summary>
    public Button? UpgradeLevelButton { get; private set; }

    public Button? MergeButton { get; private set; }

    void Build()
    {
        // Made before the rows, because the merge row and the factory of the upgrade rows pass
        // this one handler on; sharing it keeps their cells blinking in step.
        _BlinkingHandler = BlinkingHandler.AddTo(this, BlinkSeconds);
        BuildHeader();
        var body = this.Box("body").Grow();
        // The scroll view reaches past the body by ScrollLane, and the content below is padded by
        // the same amount. Change both together, or the rows no longer end in line with the
        // header.
        _ScrollRect = body.Scroll().Stretch(new Insets(0, 0, -ScrollLane, 0));
        var blocks = _ScrollRect.Content.AsColumn(18, new Insets(0, 0, ScrollLane, 4));

        _CountPane = blocks.Column(4, across: Align.Center);
        _CountPicture = _Icons.Picture(_CountPane).Sized(160);
        _CountText = _CountPane.Label("", TextStyle.Figure(32));
        _ItemEventBonusView = new ItemBonusView(blocks, "Menu/ItemInfo/EventBonus", "Menu/BaseEvent/ShipPoints/Hint");
        _ItemBattleBonusView = new ItemBonusView(blocks, "Menu/ItemInfo/BattleBonus", "Port/BattleBonus/Hint");
        _ItemTierUpgradeWidget = new ItemTierUpgradeWidget(blocks, _ItemMergeModule.MaxMergeTier);

        _MergeBlock = blocks.Column(10);
        _MergeLevelView = new ItemStatUpgradeView(_MergeBlock, _BlinkingHandler);
        // Both buttons share one place: RefreshMergeBlock shows the upgrade button until the level
        // is full, and after that the merge button if a further tier exists.
        UpgradeLevelButton = _MergeBlock.Button("", UpgradeLevelAction, ButtonKind.Primary, "upgrade", height: 48)
            .Says("Menu/ItemInfo/UpgradeLevel");
        MergeButton = _MergeBlock.Button("", MergeAction, ButtonKind.Primary, "merge", height: 48).Says("Menu/ItemInfo/Merge");

        // The lists get a factory instead of finished rows, since the number of rows depends on
        // the item shown.
        _UpgradeViews = new(blocks, "Menu/ItemInfo/Upgrades", parent => new ItemStatUpgradeView(parent, _BlinkingHandler));
        _StatViews = new(blocks, "Menu/ItemInfo/Stats", parent => new ItemStatView(parent));
        _SlotViews = new(blocks, "Menu/ItemInfo/Slots", parent => new ItemSlotView(parent));
        _AbilityViews = new(blocks, "Menu/ItemInfo/Abilities", parent => new ItemAbilityView(parent), spacing: 12);
        _Description = blocks.Column(8);
        InfoList<ItemStatInfoView>.Heading(_Description, "Menu/ItemInfo/Description");
        _DescriptionText = _Description.Paragraph("");
        // This list lies inside the description block and has no heading of its own, so hiding
        // _Description hides the figures too.
        _InfoViews = new(_Description, null, parent => new ItemStatInfoView(parent));
    }

    void BuildHeader()
    {
        _Header = this.Row(20, across: Align.Start);
        _Tile = _Header.Plate(Palette.Ink850, Contour.Card).Sized(TileHeight);
        // Created before the picture, so that the glow lies behind it.
        _TileGlow = _Tile.Plate(Color.Clear).Stretch().With(glow => glow.Blend = Blend.Glow);
        _Icon = _Icons.Picture(_Tile).Stretch(6);

        var facts = _Header.Column(8).Grow();
        _ItemTypeInfoView = new ItemTypeInfoView(facts);
        _Level = facts.Row(12).WithHint("Menu/ItemInfo/UpgradePoints");
        _LevelCaption = _Level.Label("", TextStyle.Label).Says("Menu/ItemInfo/UpgradePoints");
        _LevelBar = _Level.Bar(Palette.Warn).Grow();
        _LevelText = _Level.Label("", TextStyle.Figure(14), Palette.TextMid);
    }

    void PaintTile(string? pictureId, IEnumerable<string> aboard, Color tint, bool isShip)
    {
        // A null picture id hides the whole tile. A ship gets a tile of 200 by 132, anything else
        // a square of 132. The tint is mixed into the dark base at 14 percent, blending to 30
        // percent.
        _Tile.Shown(pictureId is not null).Sized(isShip ? ShipTileWidth : TileHeight, TileHeight).Bordered(tint.WithAlpha(0.55f))
            .BlendedTo(Color.Lerp(Palette.Ink850, tint, 0.3f)).Color = Color.Lerp(Palette.Ink850, tint, 0.14f);
        _TileGlow.Color = tint.WithAlpha(0.5f);
        _Icon.Show(pictureId, aboard);
    }
}

/*
 * Offers up to three packs of season levels side by side, each with the level it would lead to.
 * InitializeWindow walks the packs from small to big, asks the pass how far each one leads, and
 * adds a block for those that get further than the one before. A click on a block's price starts
 * the purchase in Buy, and a delivered pack closes the window with true.
 */
using Quill.UI.Windows;
using TamberLib.Tables;
using Zeph.Pass.Parts;
using Zeph.Shop;

namespace Zeph.Pass.Windows;

/// <summary>Sells levels of the season, in three packs.</summary>
[Window("BattlePassPurchaseLevelsWindow")]
public sealed class BattlePassPurchaseLevelsWindow : SeasonSaleWindow<bool, object?>
{
    /// <summary>
    /// The order must run from the smallest to the biggest: the index becomes the block's size, and
    /// a pack is compared with the one before it.
    /// </summary>
    static readonly string[] _Packs =
    [
        CurrencyConstants.BattlePassExperienceSmallPack, CurrencyConstants.BattlePassExperienceMediumPack,
        CurrencyConstants.BattlePassExperienceBigPack,
    ];

    [Dependency] readonly ShopService _ShopService = null!;

    RectTransform _Row = null!;

    public List<BattlePassPurchaseLevelsBlock> Blocks { get; } = [];

    protected override void Build()
    {
        var frame = BuildFrame(900);
        frame.Title.Says("Pass/BuyLevels");
        frame.Body.Paragraph("").Says("Pass/LevelsWindow/Note");
        _Row = frame.Body.Row(16, new Insets(0, 8), across: Align.Stretch);
    }

    protected override void InitializeWindow(object? setup)
    {
        SetEnd(Pass.SeasonEndTime);
        int reached = 0;
        foreach (var (size, packId) in _Packs.Index())
        {
            var pack = _ShopService.GetDescriptor(packId);
            // If the packs lead to levels 49, 50 and 50, the third gets no block, since it would
            // cost more for the same end.
            int level = Pass.LevelAfter(pack.MainItem.Count);

            // Near the last level, a cheaper pack leads just as far.
            if (level > reached)
                Blocks.Add(new BattlePassPurchaseLevelsBlock(_Row, pack, size, level, () => Buy(packId)));
            reached = level;
        }
    }

    /// <summary>
    /// The window stays open when the pack is not delivered, so the player can try again or choose
    /// another.
    /// </summary>
    void Buy(string packId) => Pass.InitiateBattleBassPointPurchase(packId, isDelivered =>
    {
        if (isDelivered)
            CloseWith(true);
    });
}

/// <summary>One pack of levels.</summary>
public sealed class BattlePassPurchaseLevelsBlock : Widget
{
    const float SmallestHexagon = 96, HexagonStep = 20, StageHeight = 170, FigureSize = 38;

    /// <param name="size">0 for the smallest pack.</param>
    public BattlePassPurchaseLevelsBlock(IElement row, IAPPurchaseDescriptor pack, int size, int levelReached, Action buy)
    {
        // The widget is added to the plate before anything else, because the lines below build the
        // contents on the widget itself. The tint grows with the size: 0.08, 0.13, then 0.18 of
        // the signal colour.
        row.Plate(Palette.Ink850, Contour.Card).BlendedTo(Color.Lerp(Palette.Ink850, Palette.Signal, 0.08f + 0.05f * size))
            .Bordered(Palette.Signal.WithAlpha(0.35f)).Grow().AsColumn(8, 20).Named(pack.Id).Add(this);
        var stage = this.Box("stage").Sized(0, StageHeight);
        stage.Glow().Sized(1.5f * StageHeight).Color = Palette.Signal.WithAlpha(0.25f);
        // The hexagons measure 96, 116 and 136 for sizes 0 to 2, which still fit the stage height
        // of 170; a further size or a larger step has to respect that.
        var number = new LevelHexagon(stage, SmallestHexagon + size * HexagonStep, lit: true).Number;
        number.Value = $"+{pack.MainItem.Count}";
        number.Size = FigureSize;
        this.Label("", TextStyle.PanelTitle).Aligned(TextAlign.Center).Says("Pass/LevelsWindow/Levels", pack.MainItem.Count);
        this.Label("", TextStyle.Body, Palette.TextMid).Aligned(TextAlign.Center).Says("Pass/LevelsWindow/Reaches", levelReached);
        this.Box("gap").Sized(0, 4);
        Buy = this.PriceButton(buy, height: 56);
        Buy.Setup(pack.PriceDescriptor);
        new ShopItemEventMarkerView(this).At(Anchor.TopLeft, 12, 12).Setup(pack.Id);
    }

    public PriceButton Buy { get; }
}

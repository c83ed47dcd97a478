using Zeph.Cards;
using Zeph.Cards.Info;
using Zeph.Hangar.Widgets;
using Zeph.Shell;
using Zeph.Shell.Header;
using Zeph.Shop;

namespace Zeph.Hangar;

public sealed class MergeUIState() : UIState(typeof(MergePanel), typeof(HeaderPanel), typeof(MenuSwitcherPanel)), ICoveringUIState;

/// <summary>The controls of a merge: two units side by side, what they become, and the spare ones to choose from.</summary>
public sealed class MergePanel : HangarPanel
{
    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;

    Icon _Plus = null!, _Arrow = null!;
    Text _Hint = null!;

    public Text ItemTypeText { get; private set; } = null!;
    public MergeElementView MainItemView { get; private set; } = null!;
    public MergeElementView AdditionalItemView { get; private set; } = null!;
    public MergeElementView ResultItemView { get; private set; } = null!;
    public Bar MergeAnimation { get; private set; } = null!;
    public RectTransform CurrencyBlock { get; private set; } = null!;
    public PriceWidget CurrencyAmount { get; private set; } = null!;
    public ItemCardList Candidates { get; private set; } = null!;
    public RectTransform NoItemLabel { get; private set; } = null!;
    public Text NoItemAdvice { get; private set; } = null!;
    public ItemInfoWidget ItemInfoWidget { get; private set; } = null!;
    public Button CloseButton { get; private set; } = null!;
    public Button ActiveMergeButton { get; private set; } = null!;
    public Button DisabledMergeButton { get; private set; } = null!;
    public IReadOnlyList<PriceWidget> Prices { get; private set; } = [];
    public RectTransform LockScreen { get; private set; } = null!;

    protected override Button DefaultButton => ActiveMergeButton;

    /// <summary>Whether a second unit has been chosen.</summary>
    public void ShowReady(bool ready)
    {
        AdditionalItemView.SetState(ready);
        ResultItemView.SetState(ready, halfFilled: true);
        _Plus.Color = _Arrow.Color = ready ? Palette.Signal : Palette.TextLow;
        _Hint.Says(ready ? "Hangar/Merge/Ready" : "Hangar/Merge/ChooseSecond");
        ActiveMergeButton.Shown(ready);
        DisabledMergeButton.Shown(!ready);
    }

    protected override void Build(RectTransform body)
    {
        ItemTypeText = OwnTitle(body);
        BuildPlaces(body.Panel(0.9f).Stretch(new Insets(Margin, Top, Margin + WidePane + PanePadding, Foot + ItemCardList.Height + Gap)));

        var foot = BesidePane(body.Box("items"), WidePane, Foot, ItemCardList.Height);
        Candidates = new ItemCardList(CardRow(foot).Content, "Hangar/Merge/Spare", _ItemCardViewService);
        NoItemLabel = foot.Panel().Stretch().AsColumn(8, PanePadding, Align.Center, Align.Center).RectTransform;
        NoItemLabel.Label("", TextStyle.PanelTitle).Says("Hangar/Merge/NoSpare");
        NoItemAdvice = NoItemLabel.Paragraph("").Aligned(TextAlign.Center);

        var pane = Pane(body, WidePane);
        ItemInfoWidget = pane.ItemInfo(ItemInfoWidgetShowConfig.Merge).Grow();
        BuildButtons(pane.Row(Gap));

        LockScreen = Lock(body);
    }

    void BuildPlaces(Shape glass)
    {
        const float BelowCaptions = 32, SignSize = 44, Between = 28, BarWidth = 800;
        var column = glass.AsColumn(28, PanePadding, Align.Center, Align.Center);
        var row = column.Row(Between);
        MainItemView = new MergeElementView(row, "Hangar/Merge/Main");
        _Plus = Sign("plus");
        AdditionalItemView = new MergeElementView(row, "Hangar/Merge/Second");
        _Arrow = Sign("arrow_right");
        ResultItemView = new MergeElementView(row, "Hangar/Merge/Result");
        MainItemView.SetState(filled: true);

        MergeAnimation = column.Bar(Palette.Signal);
        _Hint = column.Label("", TextStyle.Row);
        CurrencyBlock = column.Row().Sized(0, 28).Row(10);
        CurrencyBlock.Label("", TextStyle.Label, Palette.TextMid).Says("Hangar/Merge/Cashback");
        CurrencyAmount = CurrencyBlock.PriceLabel();
        glass.RectTransform.SizeChanged += FitWidth;
        FitWidth();

        Icon Sign(string name) => row.Row(padding: new Insets(0, BelowCaptions, 0, 0)).Icon(name, SignSize);

        // In a 4:3 window, three large cards would reach below the details.
        void FitWidth()
        {
            float width = Math.Min(glass.RectTransform.Size.X - 2 * PanePadding, BarWidth);
            if (width <= 0)
                return;
            MergeAnimation.Sized(width, 8);
            float cardHeight = Math.Min((width - 2 * SignSize - 4 * Between) / 3, MergeElementView.MaxCardHeight);
            foreach (var place in (MergeElementView[])[MainItemView, AdditionalItemView, ResultItemView])
                place.WithHeight(cardHeight);
        }
    }

    void BuildButtons(IElement row)
    {
        CloseButton = row.Button("").Says("Hangar/Close").Sized(180, ButtonHeight);
        ActiveMergeButton = row.Button("", kind: ButtonKind.Primary, icon: "merge").Says("Hangar/Merge").Grow();
        DisabledMergeButton = row.Button("", icon: "merge").Says("Hangar/Merge").WithHint("Hangar/Merge/ChooseSecond").Grow();
        Prices = [PriceWidget.BuildInWell(ActiveMergeButton), PriceWidget.BuildInWell(DisabledMergeButton)];
    }
}

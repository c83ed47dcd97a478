using Quill.Localization;
using Quill.Signals;
using Quill.UI.Windows;
using TamberLib.Fleet.Inventory;
using Zeph.Cards;
using Zeph.Cards.Info;
using Zeph.Devices;
using Zeph.Profile.Inventory;
using Zeph.UI.Windows;

namespace Zeph.Events;

/// <summary>Presents what the player has received: the best reward in the light, and a card for each. A click skips the entrance.</summary>
[Window("RewardWindow")]
public sealed class RewardWindow : ZephWindowBase<bool, RewardWindow.SetupData?>
{
    public const float ItemHeight = 182;
    public const int ItemLimitInLine = 5;

    const float Gap = 12, MaxLinesShown = 2.3f, FirstCardSeconds = 0.35f, DetailsWidth = 440, Margin = 40;

    /// <summary>What fits into the narrowest window; only a line with several ships gets this wide.</summary>
    const float MaxLineWidth = 1360;

    /// <summary>The longest time that the entrance waits for pictures that are still being made; after that, icons replace them.</summary>
    const float MaxSecondsForPictures = 1.5f;

    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly RewardWindowService _RewardWindowService = null!;
    [Dependency] readonly UnseenRewards _Unseen = null!;
    [Dependency] readonly TextIconRegister _TextIcons = null!;
    [Dependency] readonly InputService _InputService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly List<ItemCardView> _CardViews = [];
    IReadOnlyList<(string ItemId, int Count)> _Items = [];
    RectTransform _Stage = null!;
    Text _Headline = null!, _Source = null!;
    RewardShowcase _Showcase = null!;
    ScrollView _Lines = null!;
    RectTransform _PaidOut = null!;
    Shape _Details = null!;
    ItemInfoWidget _ItemInfo = null!;
    Button _Skip = null!;
    float _Seconds, _DetailsSeconds, _SecondsForPictures;
    int _CardsHeard;

    public Button OkButton { get; private set; } = null!;

    public IReadOnlyList<ItemCardView> CardViews => _CardViews;

    public bool IsEntering => _Seconds < EntranceSeconds;

    protected override Button EnterButton => IsEntering ? _Skip : OkButton;

    bool AwaitsPictures => _SecondsForPictures < MaxSecondsForPictures
        && (_Showcase.AwaitsPicture || _CardViews.Exists(card => card.AwaitsPicture));

    float EntranceSeconds => Math.Max(RewardShowcase.SettledAfter, ArrivalOf(_CardViews.Count - 1) + Motion.Reward);

    protected override void Build()
    {
        this.Plate(Palette.Abyss.WithAlpha(0.9f)).Stretch();
        _Stage = this.Column(12, new Insets(0, 150, 0, 44)).Stretch();
        _Showcase = new RewardShowcase(_Stage).Grow();
        _Headline = _Stage.Label("", TextStyle.Showpiece).Rimmed().At(Anchor.Top, 0, 56);
        _Source = _Stage.Label("", TextStyle.PanelTitle, Palette.TextMid).Rimmed().At(Anchor.Top, 0, 24);
        _Lines = _Stage.Row(along: Align.Center).Scroll();
        _Lines.Content.AsColumn(Gap, padding: Gap);
        _PaidOut = _Stage.Column(4, across: Align.Center).Shown(false);
        OkButton = _Stage.Row(along: Align.Center).Button("", CloseWindow, ButtonKind.Primary, "check", 64).Sized(320, 64);
        OkButton.Says("Reward/Take").WithKey(nameof(InterfaceControls.Play));

        _Details = this.Panel(opacity: 0.96f).Along(Anchor.Right, DetailsWidth, margin: 150).AsColumn(padding: 24).Shown(false);
        _ItemInfo = _Details.ItemInfo(ItemInfoWidgetShowConfig.Reward).Grow();

        _Skip = this.Box("skip").Stretch().Add(new Button { Navigable = false });
        _Skip.Clicked += SkipEntrance;
    }

    /// <param name="setup">If null, shows everything that has not been shown yet.</param>
    protected override void InitializeWindow(SetupData? setup)
    {
        setup ??= _RewardWindowService.TakeUnseen();
        IgnoreChangeUIPanel = setup.IgnoreChangeUIPanel;
        _Items = setup.Items;
        LayOutCards();
        TellPaidOut();
        _Showcase.Connect();
        _Showcase.Shown(_Items.Count > 0);
        _Headline.Says(HeadlineKey());
        _Source.Value = setup.Source;
        if (_Items.Count > 0)
            ShowcaseItem(0);
        Play();
        OkButton.Select();
    }

    protected override void OnFrame()
    {
        if (_Seconds == 0 && AwaitsPictures)
            _SecondsForPictures += FrameSeconds;
        else
            _Seconds += FrameSeconds;
        Play();
        if (_Details.Object.Active)
            SlideDetailsIn();
    }

    /// <summary>Runs late in the frame, so that the screen below does not react to the same key press once the window has gone.</summary>
    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        var keys = _InputService.Interface;
        if (IsInFront && (IsEntering ? keys.PressesAnything : keys.WantsPlay))
            EnterButton.Click();
    }

    protected override void OnFadedOut() => _ItemCardViewService.PushAll(_CardViews);

    static float ArrivalOf(int card) => FirstCardSeconds + card * Motion.RewardStep;

    void LayOutCards()
    {
        var line = NewLine();
        int lines = 1, cardsInLine = 0;
        float width = 0, widest = 0;
        foreach (var (index, (templateId, count)) in _Items.Index())
        {
            bool isShip = ShipService.CheckCompatability(_InventoryService.InventoryDefsDict[templateId]);
            float pitch = ItemCardViewService.GetSize(ItemHeight, isShip).X + Gap;
            if (cardsInLine == ItemLimitInLine || width + pitch > MaxLineWidth)
            {
                line = NewLine();
                lines++;
                cardsInLine = 0;
                width = 0;
            }

            cardsInLine++;
            width += pitch;
            widest = Math.Max(widest, width);
            if (isShip)
                _SignalBus.FireSignal(new AddedNewShipSignal(templateId));

            var delivery = _ShipSlotsEquipmentService.TemplatesAboard(templateId);
            var card = _ItemCardViewService.Pop(templateId, line, count: count, delivery: delivery).WithHeight(ItemHeight);
            card.ClickCallback = () => Select(index);
            _CardViews.Add(card);
        }

        _Lines.Sized(widest + 2 * Gap, Math.Min(lines, MaxLinesShown) * (ItemHeight + Gap) + Gap);

        RectTransform NewLine() => _Lines.Content.Row(Gap, along: Align.Center).Named("line");
    }

    void TellPaidOut()
    {
        foreach (var payment in _Unseen.TakePaidOut(_Items))
        {
            var name = new LocalizedString(Constants.SharedStringKeys.GetItemNameKey(payment.InsteadOf!));
            string worth = _TextIcons.Price(payment.Request.TemplateId, payment.Count);
            _PaidOut.Shown(true).Label("", TextStyle.Row).Rimmed().Says("Reward/PaidOut", name, worth);
        }
    }

    /// <summary>The inventory counts abilities as weapons; a player does not.</summary>
    string KindOf(string itemId) =>
        _InventoryService.ZephInventoryDefsDict[itemId].ItemSubType is InventoryItemSubtype.Ability or InventoryItemSubtype.Consumable
            ? nameof(InventoryItemSubtype.Ability)
            : _InventoryService.InventoryDefsDict[itemId].Type;

    string HeadlineKey()
    {
        string key = _Items is [var first, ..] ? "Reward/New/" + KindOf(first.ItemId) : "";
        return LocalizationService.Current.Has(key) ? key : "Reward/Title";
    }

    void Select(int index)
    {
        foreach (var (place, card) in _CardViews.Index())
            card.Select(place == index);
        ShowcaseItem(index);
        _Details.Shown(true);
        _ItemInfo.SetupByModel(_Items[index].ItemId, _Items[index].Count);
    }

    void ShowcaseItem(int index)
    {
        var (templateId, count) = _Items[index];
        _Showcase.Show(templateId, count);
    }

    /// <summary>The stage moves aside for the details as far as its cards allow.</summary>
    void SlideDetailsIn()
    {
        _DetailsSeconds += FrameSeconds;
        float arrived = Motion.EaseOut(_DetailsSeconds / Motion.Screen);
        float beyondReach = Math.Max(0, RectTransform.Size.X - Metrics.MaxCanvasWidth) / 2;
        _Details.RectTransform.AnchoredPosition = new Vector2(float.Lerp(DetailsWidth, -Margin - beyondReach, arrived), 0);
        float spare = Math.Max(0, RectTransform.Size.X - _Lines.RectTransform.Size.X);
        _Stage.Stretch(new Insets(0, 0, arrived * Math.Min(DetailsWidth + Margin, spare), 0));
    }

    void SkipEntrance()
    {
        _Seconds = Math.Max(_Seconds, EntranceSeconds);
        _CardsHeard = _CardViews.Count;
    }

    void Play()
    {
        _Skip.Shown(IsEntering);
        _Showcase.Play(_Seconds);
        _Headline.Transform.LocalScale = new Vector3(float.Lerp(1.5f, 1, Motion.EaseOut(_Seconds / Motion.Reward)));
        for (int card = 0; card < _CardViews.Count; card++)
            _CardViews[card].Transform.LocalScale = new Vector3(Motion.EaseOut((_Seconds - ArrivalOf(card)) / Motion.Reward));

        if (_CardsHeard < _CardViews.Count && _Seconds >= ArrivalOf(_CardsHeard))
        {
            _CardsHeard++;
            _SignalBus.FireSignal(new PlaySoundSignal("wheel_tick"));
        }
    }

    /// <param name="Items">Templates and their counts, the best first.</param>
    /// <param name="Source">Names where they came from; may be empty.</param>
    public sealed record SetupData(
        IReadOnlyList<(string ItemId, int Count)> Items, bool IgnoreChangeUIPanel = false, string Source = "");
}

/*
 * Spends currency on attempts to improve one stat of an item, or on boosts of the odds, and plays
 * each attempt on a wheel. Build lays out the controls; InitializeWindow stores the setup and
 * fills them. RefreshData takes a snapshot into _Data, RefreshItem draws the item and its stat,
 * and ShowReady draws odds, prices and buttons from the snapshot, so RefreshData has to run before
 * ShowReady. UpgradeClick carries out the attempt and starts ShowAttempt, during which the active
 * _Skipper marks the spin as running until ShowReady hides it.
 */
using System.Collections;
using Quill.Signals;
using Quill.UI.Windows;
using TamberLib;
using TamberLib.Fleet.Upgrades;
using Zeph.Audio;
using Zeph.Cards;
using Zeph.Cards.Info;
using Zeph.Devices;
using Zeph.Items.Stats;
using Zeph.Profile.Inventory;
using Zeph.Shell;
using Zeph.Shop;
using Zeph.UI.Animations;
using Zeph.UI.Windows;

namespace Zeph.Hangar.Upgrades;

/// <summary>Upgrades one stat of one item by chance. The outcome is decided and kept at the click; the wheel only shows it.</summary>
[Window("UpgradeItemWindow")]
public sealed class UpgradeItemWindow : ZephWindowBase<UpgradeItemWindow.WindowResult, UpgradeItemWindow.SetupData>
{
    const float Width = 1200, ItemHeight = 98, BlinkSeconds = 0.5f;
    /// <summary>
    /// Both result times count from the landing and so include RefreshUpgradesDelay: unskipped, the
    /// new state appears after 0.3 seconds and stays about 1.1 more before the buttons return.
    /// </summary>
    const float ShowResultSeconds = 1.4f, SkippedResultSeconds = 0.5f, RefreshUpgradesDelay = 0.3f, RefreshResultChancesDelay = 0.3f;

    /// <summary>The second half of a double click neither skips the spin nor buys another boost.</summary>
    const float DoubleClickSeconds = 0.35f;

    /// <summary>
    /// The rows from top to bottom. The order differs from that of the wheel's sectors, so a row
    /// looks up its chance by outcome, not by index.
    /// </summary>
    static readonly UpgradeResult[] _Listed =
        [UpgradeResult.Success, UpgradeResult.UltraSuccess, UpgradeResult.Failure, UpgradeResult.EpicFailure];

    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly UpgradeItemsService _UpgradeItemsService = null!;
    [Dependency] readonly MenuNavigationService _MenuNavigationService = null!;
    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly StatsService _StatsService = null!;
    [Dependency] readonly RankService _RankService = null!;
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly AudioService _AudioService = null!;
    [Dependency] readonly InputService _InputService = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly Container _Container = null!;

    readonly StatBlocks _StatBlocks = new();
    readonly UpgradeReporter _Reporter = new();
    /// <summary>
    /// Keeps the pooled card taken in InitializeWindow until OnFadedOut hands it back.
    /// </summary>
    readonly List<ItemCardView> _Card = [];
    SetupData _Setup = null!;
    /// <summary>
    /// A snapshot that does not follow the service. ShowAttempt relies on this: the old state stays
    /// here until the wheel has landed.
    /// </summary>
    UpgradeItemData _Data = null!;
    RectTransform _CardHost = null!;
    ItemTypeInfoView _Item = null!;
    ItemStatUpgradeView _Stat = null!;
    BlinkingHandler _Blinking = null!;
    List<UpgradeResultWidget> _Results = [];
    PriceWidget _UpgradePrice = null!, _BoostPrice = null!;
    Text _Note = null!, _ChancesTitle = null!;
    Button _Done = null!, _Skipper = null!;
    /// <summary>
    /// Real time of the last attempt or boost. Negative infinity keeps HasJustPaid false until the
    /// first one, whatever the clock shows.
    /// </summary>
    double _PaidTime = double.NegativeInfinity;
    bool _IsSkipped;

    public enum WindowResult { Cancel, Ok }

    public string ItemId => _Setup.ItemId;
    public string StatId => _Setup.StatId;
    public UpgradeDial Dial { get; private set; } = null!;
    public Button UpgradeButton { get; private set; } = null!;
    public Button AddChanceButton { get; private set; } = null!;

    /// <summary>From the click until the outcome has been shown.</summary>
    public bool IsSpinning => _Skipper.Object.Active;

    /// <summary>
    /// ShowReady shows _Done exactly when it hides UpgradeButton, so Enter goes to the one in view.
    /// </summary>
    protected override Button EnterButton => _Done.Object.Active ? _Done : UpgradeButton;

    bool IsLevel => StatId == ItemMergeModule.LevelStatId;
    bool HasJustPaid => App.Clock.RealTime - _PaidTime < DoubleClickSeconds;

    protected override void Build()
    {
        var frame = this.Window("", Width, CloseWindow);
        frame.Title.Says("Window/UpgradeItem/Title");
        var halves = frame.Body.Row(40, new Insets(0, 16, 0, 8), across: Align.Stretch);
        Dial = new UpgradeDial(halves);
        Dial.Wheel.Passed += () => _AudioService.PlaySound2D("wheel_tick");

        var facts = halves.Column(12).Grow();
        _CardHost = facts.Row(20);
        _Item = new ItemTypeInfoView(_CardHost).Grow();
        facts.Divider();
        _Blinking = BlinkingHandler.AddTo(facts, BlinkSeconds);
        _Blinking.Play();
        _Stat = new ItemStatUpgradeView(facts, _Blinking, cellHeight: 18);
        facts.Divider();
        _ChancesTitle = facts.Label("", TextStyle.Label, Palette.TextLow).Says("Window/UpgradeItem/Chances");
        var chances = facts.Column(8);
        _Results = [.. _Listed.Select(outcome => new UpgradeResultWidget(chances, outcome))];

        _Note = frame.Footer.Label("", TextStyle.Body, Palette.TextMid).Shortened().Grow();
        AddChanceButton = frame.Footer.Button("", UpUpgradeChance).WithHint("Window/UpgradeItem/AddUpgradeChance/Hint")
            .Says(Constants.UpgradeItemWindow.GetAddUpgradeChanceKey, (int)UpgradeItemsService.UpChanceValue);
        _BoostPrice = AddChanceButton.PriceLabel();
        UpgradeButton = frame.Footer.Button("", UpgradeClick, ButtonKind.Primary).Says(Constants.UpgradeItemWindow.GetUpgradeKey);
        _UpgradePrice = PriceWidget.BuildInWell(UpgradeButton, size: 18);
        _Done = frame.Footer.Button("", CloseWindow, ButtonKind.Primary).Says(Constants.SharedStringKeys.CloseText);

        // It takes the focus too, which would otherwise go to the header, so that the press that skips the spin also opened the shop.
        _Skipper = this.Box("skip").Stretch().CatchingPointer().Add(new Button()).Shown(false);
        _Skipper.Clicked += Skip;
    }

    protected override void InitializeWindow(SetupData setup)
    {
        // ItemId and StatId read from here, so this comes before all that uses them.
        _Setup = setup;
        // RefreshItem below already asks _StatBlocks for a row, so it needs its dependencies by
        // then.
        _Container.Inject(_StatBlocks);
        _Container.Inject(_Reporter);
        string templateId = _InventoryService.GetTemplateId(ItemId);
        var cardType = _ItemCardViewService.TypeFor(templateId, small: true);
        var card = _ItemCardViewService.Pop(
            templateId, _CardHost, type: cardType, strategyType: ShowStrategyType.UpgradeItem,
            delivery: _ShipSlotsEquipmentService.TemplatesAboard(templateId));
        // Build has already put _Item into this row; index 0 moves the card in front of it.
        card.WithHeight(ItemHeight).Object.SiblingIndex = 0;
        _Card.Add(card);

        RefreshData();
        RefreshItem();
        ShowReady(immediate: true);
        _SignalBus.FireSignal(_MenuNavigationService.GetChangeHeaderSignal(typeof(UpgradeItemWindow)));
    }

    /// <summary>
    /// Lets any press skip, not just a click on _Skipper. The press that started the spin may
    /// arrive here too, but Skip drops it through HasJustPaid.
    /// </summary>
    protected override void OnFrame()
    {
        if (IsSpinning && IsInFront && _InputService.Interface.PressesAnything)
            Skip();
    }

    protected override void OnWindowClose()
    {
        // Ends ShowAttempt wherever it stands. ShowReady is then not reached, so _Skipper stays
        // shown and OnDisabled can tell that a spin was cut short.
        StopAllRoutines();
        Dial.Wheel.Restore();
        _SignalBus.FireSignal(new ChangeHeaderSignal(HeaderStatePriority.Window, Remove: true, default));
    }

    /// <summary>
    /// The card goes back only after the fade, as it would otherwise vanish from a window still in
    /// view.
    /// </summary>
    protected override void OnFadedOut() => _ItemCardViewService.PushAll(_Card);

    protected override void OnDisabled()
    {
        // A spin that was cut short may not have sent the end that belongs to its
        // ChestOpenStartSignal, so it is sent here.
        if (IsSpinning)
            _SignalBus.FireSignal(new ChestOpenEndSignal());
    }

    void UpgradeClick()
    {
        if (IsSpinning || WindowIsClosing)
            return;

        // The balance may have changed since the window was last drawn, and the checks below
        // depend on it.
        RefreshData();
        if (_Data.UpgradeAvailable == UpgradeResult.NotEnoughCurrency)
        {
            _SignalBus.FireSignal(new UpgradeClickSignal(Success: false));
            AskForMore(_UpgradeItemsService.GetUpgradePrice(ItemId, StatId));
            return;
        }

        // Asked before the attempt, since afterwards the service would answer for the item's new
        // state, while the report needs what this attempt cost.
        var price = _UpgradeItemsService.GetUpgradePrice(ItemId, StatId);
        var outcome = _Data.CanUpgrade ? _UpgradeItemsService.UpgradeItem(ItemId, StatId, _Data.PossibleUpgradeId) : _Data.UpgradeAvailable;
        // Only outcomes with a sector can be shown. When no attempt is possible, an answer such as
        // MaxUpgrades or Error ends here, with neither report nor spin.
        if (!UpgradeItemData.Wheel.Contains(outcome))
        {
            Log.Error($"Upgrade error {outcome}");
            return;
        }

        _PaidTime = App.Clock.RealTime;
        // _Data still dates from before the attempt, so PossibleUpgradeId is the step just tried.
        // A refresh above this line would report a different state.
        _Reporter.ReportAttempt(_Setup, _Data.PossibleUpgradeId, outcome, price);
        _SignalBus.FireSignal(new UpgradeClickSignal(Success: true));
        Start(ShowAttempt(outcome));
    }

    void UpUpgradeChance()
    {
        // A boost starts no spin that would block the next click, hence the additional check of
        // HasJustPaid.
        if (IsSpinning || WindowIsClosing || HasJustPaid)
            return;

        var answer = _UpgradeItemsService.UpUpgradeChanceAvailable(ItemId, StatId);
        if (answer == UpUpgradeChanceResult.NotEnoughCurrency)
        {
            AskForMore(_UpgradeItemsService.GetAddUpgradeBoostCost(ItemId, StatId));
            return;
        }

        if (answer == UpUpgradeChanceResult.Success)
        {
            _PaidTime = App.Clock.RealTime;
            _UpgradeItemsService.AddUpgradeChance(ItemId, StatId);
            _Reporter.ReportBoost(_Setup);
        }
        else
        {
            Log.Error($"UpUpgradeChance error {answer}");
        }

        // Also reached after an error, so that the buttons match the service's present answer.
        RefreshData();
        RefreshItem();
        ShowReady(immediate: false);
    }

    void AskForMore((string ItemId, int Count) price)
    {
        _ShopService.ShowNotEnoughMoney(price.ItemId, price.Count);
        CloseWindow();
    }

    void Skip()
    {
        if (HasJustPaid)
            return;
        // Works after the landing too: the last wait in ShowAttempt reads the flag anew, so a
        // press then cuts the result from 1.4 to 0.5 seconds.
        _IsSkipped = true;
        Dial.Wheel.Skip();
    }

    IEnumerator ShowAttempt(UpgradeResult outcome)
    {
        // The odds that applied to this attempt, and the cells to compare with afterwards;
        // RefreshData below replaces _Data.
        var before = _Data;
        bool hasLanded = false;
        _IsSkipped = false;
        _Skipper.Shown(true);
        if (App.Input.UsesGamepad)
            _Note.Says("Window/UpgradeItem/SkipNote/Gamepad", _InputService.Interface.Press.Label);
        else
            _Note.Says("Window/UpgradeItem/SkipNote");
        UpgradeButton.Busy = true;
        AddChanceButton.Interactable = false;

        // No banner may reveal a success before the wheel does.
        _SignalBus.FireSignal(new ChestOpenStartSignal());
        // The random number only picks the spot inside the sector. With chances of 0.1, 0.3, 0.5
        // and 0.1 in wheel order, Success spans 0.4 to 0.9, and the arrow lands between 0.45 and
        // 0.85.
        Dial.Spin(before.LandingFraction(outcome, SeededRandom.Looks.Range(0f, 1f)), () => hasLanded = true);
        yield return Wait.Until(() => hasLanded);

        double landed = App.Clock.RealTime;
        Dial.ShowResult(outcome);
        _SignalBus.FireSignal(new UpgradeResultWheelAnimationSignal(outcome));
        _SignalBus.FireSignal(new ChestOpenEndSignal());
        yield return Wait.RealSeconds(RefreshUpgradesDelay);

        // Not before the landing, as the new cells and points would give the outcome away.
        RefreshData();
        RefreshItem();
        _Blinking.Reset();
        // Null when no step changed, so nothing is played; step 0 still counts as a change. The
        // remainder maps a step to its place within a row of segments.
        if (_Data.ChangedCell(before) is { } cell)
            _Stat.StatFXPlay(cell % ItemStatUpgradeView.SegmentCount);
        yield return Wait.Until(() => App.Clock.RealTime - landed >= (_IsSkipped ? SkippedResultSeconds : ShowResultSeconds));
        ShowReady(immediate: false);
    }

    void RefreshData() => _Data = UpgradeItemData.Read(_UpgradeItemsService, ItemId, StatId);

    void RefreshItem()
    {
        string templateId = _InventoryService.GetTemplateId(ItemId);
        var def = _InventoryService.ZephInventoryDefsDict[templateId];
        string typeKey = ItemTypeInfoView.TypeKeyOf(def, _StatsService)!;
        string name = _Localization.Get(ItemTexts.SharedKey(templateId));
        float rank = _RankService.GetRank(templateId, tryFromItem: true);
        _Item.Setup(ItemId, name, rank, _Localization.Get(typeKey), _UpgradeItemsService.GetItemAllUpgrade(ItemId));
        _Item.ShowKind(def.Rarity, GameIcons.OfItem(templateId));
        // The level is treated as a stat with an id of its own, but its blocks come from a
        // separate method.
        _Stat.Setup(IsLevel ? _StatBlocks.LevelRow(ItemId) : _StatBlocks.UpgradeRow(ItemId, StatId));
    }

    void ShowReady(bool immediate)
    {
        // From here on IsSpinning is false and clicks are accepted again.
        _Skipper.Shown(false);
        _Stat.SelectUpgrade(_Data.PossibleUpgradeId, _UpgradeItemsService.MaxUpgradeCount(ItemId));
        Dial.Refresh(_Data, IsLevel, immediate);
        _ChancesTitle.Shown(_Data.CanUpgrade);
        foreach (var (index, row) in _Results.Index())
        {
            // Zero hides a row, so all rows disappear along with their title when nothing can be
            // attempted.
            int percent = _Data.CanUpgrade ? _Data.PercentOf(row.Outcome) : 0;
            var gain = _UpgradeItemsService.GainOf(ItemId, StatId, row.Outcome);
            // Rows light up one after another, at 0, 0.3, 0.6 and 0.9 seconds. Hidden rows keep
            // their turn, which leaves a pause. Null on opening means no flash.
            row.Refresh(percent, gain, IsLevel, immediate ? null : index * RefreshResultChancesDelay);
        }

        _Note.Says(_Data.MaxUpgrade ? "Window/UpgradeItem/FullUpgrade" : "Window/UpgradeItem/Note");
        _Done.Shown(_Data.MaxUpgrade);
        UpgradeButton.Busy = false;
        // Lack of currency does not clear CanUpgrade, so the button stays usable and its click
        // leads to the shop.
        UpgradeButton.Shown(!_Data.MaxUpgrade).Interactable = _Data.CanUpgrade;
        AddChanceButton.Shown(_Data is { CanUpgrade: true, CanShowUpgradeBoost: true }).Interactable = true;
        ShowPrice(_UpgradePrice, _UpgradeItemsService.GetUpgradePrice(ItemId, StatId));
        ShowPrice(_BoostPrice, _UpgradeItemsService.GetAddUpgradeBoostCost(ItemId, StatId));
    }

    void ShowPrice(PriceWidget label, (string ItemId, int Count) price)
    {
        label.Setup(price.ItemId, price.Count);
        // An exact balance suffices: at a price of 100, owning 100 gives the normal colour and 99
        // the bad one.
        label.Ink = _ShopService.GetCurrencyCount(price.ItemId) >= price.Count ? Palette.TextHi : Palette.BadText;
    }

    /// <param name="ShipId">The owned ship that carries the item, for analytics.</param>
    public sealed record SetupData(string ItemId, string StatId, string ShipId);
}

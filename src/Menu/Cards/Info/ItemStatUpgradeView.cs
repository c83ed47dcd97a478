/*
 * Shows one stat that can be upgraded: its name, the present and next value, and a row of cells.
 * The constructor makes the cells once; Setup then fills the texts, picks the strategy for the
 * stat and colours the cells with it. SelectUpgrade uses that strategy to find the cell that
 * blinks and hides surplus cells, so it must follow Setup; the overload that takes a row does
 * both. The blinking handler belongs to the caller and is shared between rows.
 */
using TamberLib.Fleet.Upgrades;
using Zeph.UI.Animations;

namespace Zeph.Cards.Info;

/// <summary>A stat that can be upgraded: its value, the value after the next upgrade, and a cell for each step.</summary>
public sealed class ItemStatUpgradeView : Widget
{
    /// <summary>
    /// Cells are hidden but not added later, so an item with more upgrades than this still shows
    /// ten.
    /// </summary>
    public const int SegmentCount = 10;

    const float ButtonSize = 48, FlashSeconds = 0.7f, FlashMargin = 14;

    readonly List<UpgradeSegmentWidget> _Segments = [];
    readonly Text _StatNameText, _CurrentStatValueText, _NewStatValueText;
    readonly Icon _Icon;
    IItemStatUpgradeViewStrategy _Strategy = new DefaultItemStatUpgradeViewStrategy();
    IReadOnlyList<UpgradeType> _Upgrades = [];
    /// <summary>
    /// Built at the first flash and then moved from cell to cell, so there is one effect per row.
    /// </summary>
    FlashFX? _StatFlashFX;

    public ItemStatUpgradeView(IElement parent, BlinkingHandler blinking, float cellHeight = 10)
    {
        BlinkingHandler = blinking;
        parent.Row(14, new Insets(0, 6)).Named("upgrade").Add(this);
        _Icon = this.Icon("upgrade", 24, Palette.TextMid);
        var lines = this.Column(7).Grow();
        var words = lines.Row(8);
        _StatNameText = words.Label("", TextStyle.Row).Shortened().Grow();
        _CurrentStatValueText = words.Label("", TextStyle.Figure(18));
        _NewStatValueText = words.Label("", TextStyle.Figure(18), Palette.Good);
        var cells = lines.Row(3);
        _Segments.AddRange(Enumerable.Range(0, SegmentCount).Select(_ => new UpgradeSegmentWidget(cells, cellHeight)));

        // Reads ClickCallback at the press, so the callback may be replaced without touching the
        // button.
        var button = this.IconButton("upgrade", () => ClickCallback?.Invoke(), ButtonSize).WithHint("Menu/ItemInfo/UpgradeStat");
        button.Look += state => button.Symbol!.Color = Color.Lerp(Palette.Signal, Palette.TextLow, state.Disabled);
        UpgradeButton = button.Shown(false);
    }

    public string StatId { get; private set; } = "";

    public IReadOnlyList<UpgradeSegmentWidget> Segments => _Segments;

    /// <summary>Blinks the cell of the next upgrade, in step with those of other rows.</summary>
    public BlinkingHandler BlinkingHandler { get; }

    public Button UpgradeButton { get; }

    /// <summary>Without one the row has no button.</summary>
    public Action? ClickCallback
    {
        get;
        set
        {
            field = value;
            UpgradeButton.Shown(value is not null);
        }
    }

    public void Setup(
        string statId, string statName, string currentDisplayValue, string? newDisplayValue, string? statMultDisplayValue,
        IReadOnlyList<UpgradeType>? upgrades, bool canUpgrade)
    {
        StatId = statId;
        _Upgrades = upgrades ?? [];
        // Chosen anew each time, as a view may be filled with another stat. It must be set before
        // the colour loop and before SelectUpgrade, which both ask it.
        _Strategy = statId == ItemMergeModule.LevelStatId
            ? new LevelItemStatUpgradeViewStrategy()
            : new DefaultItemStatUpgradeViewStrategy();

        _Icon.IconName = GameIcons.OfStat(statId);
        _StatNameText.Value = statName;
        _CurrentStatValueText.Value = ItemStatView.WithMultiplier(currentDisplayValue, statMultDisplayValue);
        _CurrentStatValueText.Color = canUpgrade ? Palette.TextMid : Palette.TextHi;
        _NewStatValueText.Shown(canUpgrade).Value = (newDisplayValue ?? "").AsNewValue();
        foreach (var (index, segment) in _Segments.Index())
            segment.Setup(_Strategy.GetStatColor(index, _Upgrades), Color.White);
        // This only disables the button; whether it is visible depends on ClickCallback. A row can
        // thus show a button that cannot be pressed at present.
        UpgradeButton.Interactable = canUpgrade;
    }

    public void Setup(UpgradeStatRow row)
    {
        Setup(row.StatId, row.StatName, row.CurrentDisplayValue, row.NewDisplayValue, row.StatMultDisplayValue, row.Upgrades,
            row.CanUpgrade);
        SelectUpgrade(row.PosibleUpgradeId, row.UpgradeCount);
    }

    /// <summary>Makes the cell of the next upgrade blink; with -1, none. An item that takes fewer upgrades shows fewer cells.</summary>
    public void SelectUpgrade(int targetUpgradeId, int maxUpgradeCount)
    {
        // Cell indexes start at 0, so -1 matches none and nothing blinks.
        int target = targetUpgradeId < 0 ? -1 : _Strategy.GetTargetUpgradeId(targetUpgradeId, _Upgrades, maxUpgradeCount);
        foreach (var (index, segment) in _Segments.Index())
        {
            // A count of 6 shows cells 0 to 5 and hides 6 to 9. Zero or less means no limit and
            // shows all ten.
            segment.Shown(maxUpgradeCount <= 0 || index < maxUpgradeCount);
            // Taken out of every cell first, so that the former target stops blinking and the new
            // one is not registered twice.
            BlinkingHandler.Remove(segment.GraphicColorInterpolator);
            if (index == target)
                BlinkingHandler.Add(segment.GraphicColorInterpolator);
        }
    }

    /// <summary>Flashes one cell.</summary>
    public void StatFXPlay(int targetUpgradeId)
    {
        // An index outside the cells, -1 included, gives null and no flash.
        if (_Segments.ElementAtOrDefault(targetUpgradeId) is not { } segment)
            return;
        _StatFlashFX ??= BuildFlash(segment);
        _StatFlashFX.Object.SetParent(segment.Object);
        _StatFlashFX.SetColor(segment.MainColor);
        _StatFlashFX.Flash();
    }

    /// <summary>The cell all white, in a halo of its colour.</summary>
    static FlashFX BuildFlash(IElement segment)
    {
        // The negative insets let the halo reach 14 beyond the cell on each side. The white plate
        // inside is inset by the same 14, which brings it back to the size of the cell.
        var halo = segment.Plate(Color.Clear).Stretch(new Insets(-FlashMargin, -FlashMargin)).With(light => light.Blend = Blend.Glow);
        halo.Plate(Color.White, UpgradeSegmentWidget.Contour).Stretch(new Insets(FlashMargin, FlashMargin));
        return FlashFX.AddTo(halo, FlashSeconds);
    }
}

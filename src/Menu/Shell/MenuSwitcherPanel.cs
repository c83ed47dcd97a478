/*
 * Builds the tab bar from SwitcherMenuService.Tabs and gives other code places to attach to it.
 * AddTab makes each tab and records its icon by id, which is what SymbolOf looks up. TabSwitcher,
 * HolidayPlace and the symbols exist only after Build, so a service that needs them earlier must
 * call EnsureBuilt first.
 */
using Quill.UI.Notifications;
using Quill.UI.Tabs;

namespace Zeph.Shell;

/// <summary>The tab bar at the foot of the port's main screens.</summary>
public sealed class MenuSwitcherPanel : MenuPanel
{
    const float TabWidth = 168;

    readonly Dictionary<string, Icon> _Symbols = [];

    public override bool IsFrame => true;

    public TabGroup TabSwitcher { get; private set; } = null!;

    /// <summary>At the right end of the bar, for the tokens of the current holiday.</summary>
    public RectTransform HolidayPlace { get; private set; } = null!;

    /// <summary>The symbol of a tab, on which a badge can sit.</summary>
    public Icon SymbolOf(string tabId) => _Symbols[tabId];

    protected override void Build(RectTransform body)
    {
        // The bar is 92 - 4 = 88 high and raised by 4, so it ends at TabBarHeight, the space other
        // panels leave free.
        TabSwitcher = body.Row(0, new Insets(0, 6, 0, 14), across: Align.Stretch).At(Anchor.Bottom, 0, 4).Sized(0, TabBarHeight - 4)
            .Add(new TabGroup());
        foreach (var (id, icon, _) in SwitcherMenuService.Tabs)
            AddTab(id, icon);
        // Must follow the loop, because SymbolOf throws for an id that AddTab has not recorded.
        SymbolOf("Shop").Badge().Add(new DefaultBadgeNotificationWidget { Path = "Shop" });
        TabSwitcher.Mark(narrower: 108).At(Anchor.BottomLeft, 0, 4, pivot: Anchor.Bottom);
        HolidayPlace = body.Row(along: Align.End).At(Anchor.BottomRight, Margin, 24);
    }

    void AddTab(string id, string icon)
    {
        var contour = Contour.Raked(Metrics.RakedCorner);
        var plate = TabSwitcher.Plate(Color.Clear, contour).Sized(TabWidth, 0).Named(id)
            .AsColumn(4, along: Align.Center, across: Align.Center);
        var symbol = plate.Icon(icon, 28);
        _Symbols[id] = symbol;
        var caption = plate.Label("").Says("Port/Tab/" + id);
        TabSwitcher.Tab(plate, id, contour, lit =>
        {
            // Selection outweighs hover: hovering an unselected tab fully gives the line colour at
            // 0.1, while a fully selected tab has the signal colour at 0.12, hovered or not.
            plate.Color = Color.Lerp(Palette.Line.WithAlpha(0.1f * lit.Hover), Palette.Signal.WithAlpha(0.12f), lit.Selected);
            plate.Bordered(Palette.Signal.WithAlpha(0.4f * lit.Selected));
            caption.Color = Color.Lerp(Palette.TextMid, Palette.TextHi, lit.Either);
            // Starts from the caption's colour, so the caption must be set first.
            symbol.Color = Color.Lerp(caption.Color, Palette.Signal, lit.Selected);
        });
    }
}

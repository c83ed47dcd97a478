using Quill.UI.Windows;
using TamberLib;
using Zeph.Devices;
using Zeph.Shell.Header;

namespace Zeph.Shell.Port;

/// <summary>The home screen, where every way back ends.</summary>
public sealed class PortUIState() : UIState(typeof(MainPanel), typeof(HeaderPanel), typeof(MenuSwitcherPanel));

/// <summary>
/// The places of the home screen that features fill with their widgets. The left side is full on a holiday with chat; a new button has room
/// in <see cref="BattleBonus"/>.
/// </summary>
public enum PortPlace { BattlePass, Holiday, Roulette, DailyReward, RookiePath, Offers, Ship, BattleBonus, Announcement, Chat }

/// <summary>The home screen: the player's card, the Battle button, and places around the ship for the features.</summary>
public sealed class MainPanel : MenuPanel
{
    const float SideWidth = 348;
    const float SideTop = 124;
    const float FootLine = TabBarHeight + 40;

    [Dependency] readonly InputService _InputService = null!;
    [Dependency] readonly HeaderPanel _Header = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly ILocalization _Localization = null!;

    readonly Dictionary<PortPlace, RectTransform> _Places = [];

    /// <summary>Containers that take no room while everything in them is hidden, the inner ones first.</summary>
    readonly List<RectTransform> _Folding = [];

    public Button PlayButton { get; private set; } = null!;

    /// <summary>Says what the button leads to.</summary>
    public Text PlayText { get; private set; } = null!;
    public Tooltip PlayHint { get; private set; } = null!;
    public PlayerInfoWidget PlayerInfoWidget { get; private set; } = null!;

    /// <summary>A column to build a widget into. A widget that has nothing to show must deactivate its object.</summary>
    public RectTransform this[PortPlace place]
    {
        get
        {
            EnsureBuilt();
            return _Places[place];
        }
    }

    protected override void Build(RectTransform body)
    {
        PlayerInfoWidget = new PlayerInfoWidget(body).At(Anchor.TopLeft, Margin, 24);

        var left = body.Column(12).At(Anchor.TopLeft, Margin, SideTop).Sized(SideWidth, 0);
        Place(left, PortPlace.BattlePass);
        Place(left, PortPlace.Holiday);
        var pair = left.Row(12, across: Align.Stretch);
        Place(pair, PortPlace.Roulette).Grow();
        Place(pair, PortPlace.DailyReward).Grow();
        _Folding.Add(pair);
        Place(left, PortPlace.RookiePath);

        var talk = body.Column(8).At(Anchor.BottomLeft, Margin, FootLine).Sized(SideWidth + 72, 0);
        Place(talk, PortPlace.Announcement);
        Place(talk, PortPlace.Chat);

        Place(body.Column().At(Anchor.TopRight, Margin, SideTop).Sized(SideWidth, 0), PortPlace.Offers);
        Place(body.Column().At(Anchor.Top, 0, SideTop), PortPlace.Ship);

        var battle = body.Column(8).At(Anchor.BottomRight, Margin, FootLine).Sized(380, 0);
        Place(battle, PortPlace.BattleBonus);
        BuildPlayButton(battle);

        _Header.EnsureBuilt();
        _Header.QuitButton.Clicked += () => QuitQuestion.Ask(_UIWindowsService, _Localization);
    }

    protected override void ReadKeys()
    {
        if (_InputService.Interface.WantsPlay && PlayButton.IsReachable)
            PlayButton.Click();
    }

    protected override void OnLateFrame()
    {
        foreach (var place in _Folding)
        {
            bool empty = !HoldsAnything(place);
            if (place.IgnoresLayout != empty)
                place.IgnoresLayout = empty;
        }
    }

    static bool HoldsAnything(RectTransform place)
    {
        for (int i = 0; i < place.Object.Children.Count; i++)
        {
            if (place.Object.Children[i] is { Active: true, Transform: RectTransform { IgnoresLayout: false } })
                return true;
        }
        return false;
    }

    RectTransform Place(IElement parent, PortPlace place)
    {
        var column = parent.Column(12).Named(place.ToString());
        _Places[place] = column;
        _Folding.Add(column);
        return column;
    }

    void BuildPlayButton(IElement column)
    {
        var mode = column.Row(padding: new Insets(12, 0, 0, 0)).Plate(Palette.Ink900.WithAlpha(0.86f), Contour.Raked(6))
            .Bordered(Palette.Line.WithAlpha(0.2f)).Sized(0, 48).Grow().AsRow(12, new Insets(24, 0));
        mode.Icon("team");
        PlayText = mode.Label("", TextStyle.Row);
        PlayHint = mode.Add(new Tooltip());

        PlayButton = column.Button("", kind: ButtonKind.Primary, icon: "battle", height: 108).Says("Port/Battle");
        PlayButton.Caption!.Style = TextStyle.Headline;
        PlayButton.Symbol!.Sized(56);
        PlayButton.KeyCap(nameof(InterfaceControls.Play), 24).At(Anchor.BottomRight, 40, -8);
    }
}

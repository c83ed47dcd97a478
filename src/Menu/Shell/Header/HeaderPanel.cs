using Zeph.Shop;
using Zeph.UI.Helpers;
using static Zeph.Localization.Constants.Currency;

namespace Zeph.Shell.Header;

/// <summary>The head of the port's screens: the back button and the title on the left, what the player can spend on the right.</summary>
public sealed class HeaderPanel : MenuPanel
{
    /// <summary>Where a screen that writes its own title begins it.</summary>
    public const float TitleLeft = Margin + 76;

    const float LinkGap = 32;

    /// <summary>Links are in the same place on all screens whose title is no longer than this.</summary>
    const float UsualTitleWidth = 172;

    static readonly (string Id, string Icon)[] _Counted =
    [
        (NormalRouletteKeyId, "key"), (PremiumRouletteKey, "key_premium"), (CurrencySoft, "credits"), (CurrencyHard, "gold"),
        (CurrencyUpgrade, "parts"), (CurrencyUpgradeBoost, "booster"),
    ];

    public override bool IsFrame => true;

    public Button ReturnButton { get; private set; } = null!;
    public Text HeaderText { get; private set; } = null!;

    public HighlightUIController CurrencyGroup { get; private set; } = null!;
    public IReadOnlyDictionary<string, CurrencyWidget> Currencies { get; private set; } = null!;
    public ThemeControllerGroup ThemeControllerGroup { get; private set; } = null!;
    public RectTransform RightButtonGroup { get; private set; } = null!;
    public Button ShopButton { get; private set; } = null!;
    public AvailableItemBadgeWidget AvailableItemBadge { get; private set; } = null!;
    public Button SettingsButton { get; private set; } = null!;
    public Button QuitButton { get; private set; } = null!;

    /// <summary>
    /// A button of another panel that leads to a neighbouring screen. It stays beside the title, however long that is. Panels add it last,
    /// so that a gamepad begins in the screen and not in its title.
    /// </summary>
    public Button Link(IElement body, string icon, string key)
    {
        EnsureBuilt();
        var link = body.Button("", icon: icon, height: 46).Says(key);
        HeaderText.RectTransform.SizeChanged += Place;
        Place();
        return link;

        void Place() =>
            link.At(Anchor.TopLeft, TitleLeft + Math.Max(HeaderText.RectTransform.Size.X, UsualTitleWidth) + LinkGap, 29);
    }

    protected override void Build(RectTransform body)
    {
        ReturnButton = BackButton(body).At(Anchor.TopLeft, Margin, 24);
        HeaderText = OwnTitle(body);

        var right = body.Row(12).At(Anchor.TopRight, Margin, 24).Sized(0, 56);
        CurrencyGroup = right.Row(12).Add(new HighlightUIController());
        Currencies = _Counted.ToDictionary(each => each.Id, each => new CurrencyWidget(CurrencyGroup, each.Id, each.Icon));
        ThemeControllerGroup = right.Add(new ThemeControllerGroup
        {
            InterpolatorDrivers = [.. Currencies.Values.Select(widget => widget.Theme)],
        });
        RightButtonGroup = right.Row(12);
        ShopButton = RightButtonGroup.IconButton("shop").WithHint("Port/Tab/Shop");
        AvailableItemBadge = ShopButton.Badge(0).Add(new AvailableItemBadgeWidget());
        SettingsButton = RightButtonGroup.IconButton("settings").WithHint(Constants.MenuStringKeys.SettingsKey);
        QuitButton = RightButtonGroup.IconButton("exit").WithHint("Port/Quit");
    }
}

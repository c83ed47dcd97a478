using Quill.UI.Tabs;
using Vantor.Devices;
using Zeph.Devices;
using Zeph.Settings.Views;
using Zeph.Shell.Account;
using Zeph.Social.Profiles;

namespace Zeph.Shell.Settings;

public sealed class SettingsUIState() : UIState(typeof(SettingsPanel)), ICoveringUIState;

/// <summary>The settings screen: the player's card beside the same form as in battle, with the options that only the port has.</summary>
public sealed class SettingsPanel : MenuPanel
{
    const float CardWidth = 380, FormWidth = 956;
    const int MaxPromoCodeLength = 40;

    [Dependency] readonly InputService _InputService = null!;

    public CustomProfileBlock CustomProfileBlock { get; private set; } = null!;
    public SettingsPanelSettings Form { get; private set; } = null!;
    public SwitcherView ChatView { get; private set; } = null!;
    public RectTransform ChatRow => (RectTransform)ChatView.Object.Parent!.Transform;
    public PromoCodeView PromoCodeView { get; private set; } = null!;
    public RectTransform PromoCodeRow => (RectTransform)PromoCodeView.Object.Parent!.Transform;
    public Button ClearPlayerStateButton { get; private set; } = null!;
    public Button ChangeLogButton { get; private set; } = null!;
    public Button BattleOptionsButton { get; private set; } = null!;

    protected override void Build(RectTransform body)
    {
        var title = OwnHeader(body).Label("", TextStyle.ScreenTitle);
        var middle = body.Row(24, across: Align.Stretch).At(Anchor.Center);
        CustomProfileBlock = new CustomProfileBlock(middle).Sized(CardWidth, 0);

        var plate = middle.Panel().Sized(FormWidth, 0).AsColumn();
        Form = new SettingsPanelSettings(plate.Column(padding: new Insets(32, 20)));
        title.Add(new SettingsHeader { HeaderText = title, TabGroup = Form.Tabs });
        BuildPortRows();

        var footer = plate.Row(12, new Insets(32, 0)).Sized(0, 84);
        footer.Divider().Along(Anchor.Top, 1);
        var saved = footer.Row().Grow().Label("", TextStyle.Body, Palette.TextMid).Says("Settings/SavedAtOnce");

        // A name or a promo code is applied only by its own button.
        Form.Tabs.OnTabChanged += _ => saved.Shown(Form.Tabs.SelectedTabId != "Account");
        BattleOptionsButton = footer.Button("", kind: ButtonKind.Quiet, icon: "bots").Says("BattleOptions/Title");
        ChangeLogButton = footer.Button("", kind: ButtonKind.Quiet, icon: "news").Says("ChangeLog/Title");
        footer.Button("", () => _UIPanelService.BackToPreviousState(), ButtonKind.Primary).Says("Global/Done").Sized(200, 56);
        body.Label("", TextStyle.Small, Palette.TextLow).Says("Loading/Version", Device.AppVersion).At(Anchor.BottomRight, Margin, 24);
    }

    protected override void ReadKeys() => Form.Tabs.Step(_InputService.Interface.Step);

    void BuildPortRows()
    {
        ChatView = SettingsPanelSettings.Switch(Form.GamePage, "chat", "Chat");
        PromoCodeView = new PromoCodeView(AccountLine("gift", "PromoCode"), MaxPromoCodeLength)
            .Sized(SettingsPanelSettings.ControlWidth, 0);
        new CopyPlayerIdButton(AccountLine("profile", "PlayerId"));
        ClearPlayerStateButton = AccountLine("trash", "Delete").Button("", kind: ButtonKind.Danger, height: 46).Says("Account/Delete");
    }

    Button AccountLine(string icon, string name) => SettingsPanelSettings.Line(Form.AccountPage, icon, name);
}

/// <summary>The screen's title, followed by the name of the selected tab.</summary>
public sealed class SettingsHeader : TabGroupHeader
{
    protected override string PathToGroup => Constants.MenuStringKeys.SettingsKey;

    protected override string GetHeaderText(string? tabId) => Localization.Format(
        "Settings/Path", Localization.Get(PathToGroup), Localization.Get(Constants.MenuStringKeys.GetSettingsTabKey(tabId!)));
}

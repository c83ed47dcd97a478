using Zeph.Devices;
using Zeph.Hud.Menus;
using Zeph.Localization;
using Zeph.UI.Timers;

namespace Zeph.Hud.Results;

/// <summary>The row at the foot of the result screen: where to go from here, and the other page if there are two.</summary>
sealed class ResultButtons : Widget
{
    /// <summary>Not the action's name: in a battle that also means going astern.</summary>
    const string BackKey = "Esc";

    readonly RectTransform _Pages;

    /// <param name="showPage">Receives whether the teams are asked for.</param>
    public ResultButtons(IElement parent, Action<bool> showPage)
    {
        parent.Row(12).Add(this);
        GoToMenuButton = this.Button("", icon: "anchor", height: 64).Says("Game/Result/ToPort").WithKey(BackKey);
        GoToMenuButton.Object.Add<ExitButton>();
        BackButton = this.Button("", icon: "camera", height: 64).Says("Game/Result/Watch").WithKey(BackKey);
        _Pages = this.Row(12);
        PersonalResultButton = _Pages.Button("", () => showPage(false), ButtonKind.Quiet, "profile", 64)
            .Says("Game/Result/Personal").WithKey(nameof(InterfaceControls.Previous));
        TeamResultButton = _Pages.Button("", () => showPage(true), ButtonKind.Quiet, "team", 64)
            .Says("Game/Result/Teams").WithKey(nameof(InterfaceControls.Next));
        this.Spacer();
        var countdown = this.Row(padding: new Insets(12, 0)).Label("", TextStyle.Body with { Tabular = true }, Palette.TextMid).Rimmed();
        ReturnPortTimerController = countdown.Add(new TimerController { Text = countdown });
        ReturnPortTimerController.SetWrapper("Game/Result/ReturnIn");
        NextBattleButton = this.Button("", kind: ButtonKind.Primary, icon: "battle", height: 76)
            .Says("Game/Result/NextBattle").WithKey(nameof(InterfaceControls.Play)).Sized(0, 76);
        NextBattleButton.Caption!.Style = TextStyle.WindowTitle;
        NextBattleButton.Symbol!.Sized(34);
        NextBattleButton.Add(new LayoutElement { MinWidth = 350 });
    }

    public Button GoToMenuButton { get; }
    public Button BackButton { get; }
    public Button PersonalResultButton { get; }
    public Button TeamResultButton { get; }
    public TimerController ReturnPortTimerController { get; }
    public Button NextBattleButton { get; }

    /// <summary>
    /// While there is a battle to watch, the back key leads there and not to the port. The countdown to the port is hidden and cannot start,
    /// since the player may be following the battle in the tables.
    /// </summary>
    public void AllowWatching(bool allowed)
    {
        BackButton.Shown(allowed);
        ReturnPortTimerController.Text.Shown(!allowed);
        GoToMenuButton.Object.Find<KeyHint>(Scope.Descendants, inactiveToo: true)!.Shown(!allowed);
    }

    /// <summary>Offers the page that is not shown, if there are two.</summary>
    public void OfferPage(bool hasPages, bool showsTeams)
    {
        _Pages.Shown(hasPages);
        PersonalResultButton.Shown(showsTeams);
        TeamResultButton.Shown(!showsTeams);
    }
}

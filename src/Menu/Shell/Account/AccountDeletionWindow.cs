using Quill.UI.Windows;
using Zeph.UI.Windows;

namespace Zeph.Shell.Account;

/// <summary>The first question before an account is deleted. The button that says yes appears only when a countdown has run out.</summary>
[Window("AccountDeletionWindow")]
public sealed class AccountDeletionWindow : ZephWindowBase<AccountDeletionWindow.WindowResult, AccountDeletionWindow.SetupData>
{
    const float Width = 640, ButtonWidth = 160;

    RectTransform _Countdown = null!;
    Text _TimerText = null!;
    Bar _TimerBar = null!;
    float _TotalSeconds, _SecondsLeft;

    public enum WindowResult { Cancel, Ok }

    public Button CancelButton { get; private set; } = null!;
    public Button OkButton { get; private set; } = null!;

    protected override void Build()
    {
        var window = this.Window("", Width);
        window.Title.Says(Constants.ConfirmAccountDeletionWindowKeys.Title);
        var row = window.Body.Row(16, across: Align.Start);
        row.Icon("warning", 32, Palette.Warn);
        row.Paragraph("", new TextStyle(20), Palette.TextHi).Says("Account/DeletionWarning").Grow();

        CancelButton = window.Footer.Button("", () => CloseWith(WindowResult.Cancel), ButtonKind.Secondary)
            .Says(Constants.SharedStringKeys.CancelText);
        _Countdown = window.Footer.Column(4).Sized(ButtonWidth, 0);
        var lines = _Countdown.Row();
        lines.Label("", TextStyle.Row, Palette.TextMid).Says("Account/Continue").Grow();
        _TimerText = lines.Label("", TextStyle.Row, Palette.TextMid);
        _TimerBar = _Countdown.Bar(Palette.Warn, height: 4);
        OkButton = window.Footer.Button("", () => CloseWith(WindowResult.Ok), ButtonKind.Danger).Says("Account/Continue");
        OkButton.Add(new LayoutElement { MinWidth = ButtonWidth });
    }

    protected override void InitializeWindow(SetupData setup)
    {
        _TotalSeconds = setup.Timer;
        _SecondsLeft = setup.Timer;
        CancelButton.Select();
        ShowCountdown();
    }

    protected override void OnFrame()
    {
        if (_SecondsLeft <= 0)
            return;
        _SecondsLeft -= App.Clock.RealDeltaTime;
        ShowCountdown();
    }

    void ShowCountdown()
    {
        bool isWaiting = _SecondsLeft > 0;
        OkButton.Shown(!isWaiting);
        _Countdown.Shown(isWaiting);
        if (!isWaiting)
            return;
        _TimerText.Write($"{_SecondsLeft:0.0}");
        _TimerBar.Value = _SecondsLeft / _TotalSeconds;
    }

    /// <param name="Timer">Seconds.</param>
    public sealed record SetupData(float Timer);
}

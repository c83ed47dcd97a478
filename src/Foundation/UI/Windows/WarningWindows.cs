/*
 * Defines two message windows that build a frame and a button once, and fill them from their setup
 * at each opening. A click either closes the window with a result through CloseWith or, in the
 * forced warning, may leave it open while the requested action runs.
 */
using Quill.Localization;
using Quill.UI.Windows;
using Vantor.Interface;
using Zeph.Localization;
using static Zeph.Localization.Constants;

namespace Zeph.UI.Windows;

/// <summary>A warning with only one button. It stays when the screen changes.</summary>
[Window("ForceWarningWindow")]
public sealed class ForceWarningWindow : ZephWindowBase<ForceWarningWindow.WindowResult, ForceWarningWindow.SetupData>
{
    MessageFrame _Frame = null!;
    DialogButton _Button = null!;
    SetupData _SetupData = null!;

    public enum WindowResult { Cancel, Ok }

    public Button Button => _Button.Shown!;

    protected override bool CloseWhenSwitchUIPanel => false;
    protected override Button EnterButton => Button;

    protected override void Build()
    {
        _Frame = new MessageFrame(this);
        _Button = new DialogButton(_Frame.Footer, OnClick);
    }

    protected override void InitializeWindow(SetupData setup)
    {
        _SetupData = setup;
        _Frame.Show(setup.Title.ToUpper(LocalizationService.Of(App).Culture), setup.Main, setup.Description, alert: true);
        // Button returns what _Button currently shows, so this call comes before the two lines
        // that use it.
        _Button.Show(setup.ButtonType, setup.ButtonText);
        // A reused window may still be busy from an earlier opening with CloseWindow set to false.
        Button.Busy = false;
        Button.Select();
    }

    void OnClick()
    {
        // Set before the action runs, so that an action that finishes at once can clear Busy
        // without being overruled.
        Button.Busy = !_SetupData.CloseWindow;
        _SetupData.ButtonAction?.Invoke();
        if (_SetupData.CloseWindow)
            CloseWith(_SetupData.ButtonType == ButtonType.Blue ? WindowResult.Ok : WindowResult.Cancel);
    }

    /// <param name="CloseWindow">If false, the window stays open, and its button shows that the requested action is in progress.</param>
    public sealed record SetupData(
        string Title, string Main, string Description, ButtonType ButtonType, string ButtonText, bool CloseWindow = true,
        Action? ButtonAction = null)
    {
        /// <summary>
        /// A null or empty title is replaced when the setup is created, so the text is in the
        /// language current at that moment.
        /// </summary>
        public string Title { get; } = string.IsNullOrEmpty(Title) ? LocalizationService.Current.Get(SharedStringKeys.WarningText) : Title;
    }
}

/// <summary>A short notice. Its result says whether the button closed it.</summary>
[Window("WarningPopUpWindow")]
public sealed class WarningPopUpWindow : ZephWindowBase<bool, WarningPopUpWindow.SetupData>
{
    MessageFrame _Frame = null!;
    Button _Ok = null!;

    protected override Button EnterButton => _Ok;

    protected override void Build()
    {
        _Frame = new MessageFrame(this);
        _Ok = _Frame.Footer.Button("", () => CloseWith(true), ButtonKind.Primary).Says(SharedStringKeys.OkText);
    }

    /// <summary>
    /// The description goes where the forced warning puts its main text, and the frame's own
    /// description stays empty.
    /// </summary>
    protected override void InitializeWindow(SetupData setup) => _Frame.Show(setup.Title, setup.Description, "", alert: false);

    public sealed record SetupData(string Title, string Description);
}

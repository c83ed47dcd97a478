using Quill.Localization;
using Quill.UI.Windows;
using TamberLib;
using Vantor.Interface;
using static Zeph.Localization.Constants;

namespace Zeph.UI.Windows;

/// <summary>The meaning of a dialog's button: a plain choice, the next step, or something that cannot be undone.</summary>
public enum ButtonType { Blue, Green, Red }

/// <summary>A message or a question, with up to two buttons.</summary>
[Window("DialogWindow")]
public sealed class DialogWindow : ZephWindowBase<DialogWindow.WindowResult, DialogWindow.SetupData>
{
    MessageFrame _Frame = null!;
    DialogButton _Cancel = null!, _Ok = null!;
    Button? _Recommended;

    public enum WindowResult { Cancel, Ok }

    public enum IconType { None, Alert }

    public Button? CancelButton => _Cancel.Shown;
    public Button? OkButton => _Ok.Shown;

    protected override Button? EnterButton => _Recommended;

    /// <summary>Asks a question, and runs the action if the player agrees.</summary>
    /// <returns>The window's id.</returns>
    public static string? Ask(IWindowsService windows, WindowParameters parameters, SetupData question, Action agreed) =>
        windows.ScheduleWindowOpening<DialogWindow, WindowResult, SetupData>(parameters, question, answer =>
        {
            if (answer == WindowResult.Ok)
                agreed();
        });

    protected override void Build()
    {
        _Frame = new MessageFrame(this);
        _Cancel = new DialogButton(_Frame.Footer, () => CloseWith(WindowResult.Cancel));
        _Ok = new DialogButton(_Frame.Footer, () => CloseWith(WindowResult.Ok));
    }

    protected override void InitializeWindow(SetupData setup)
    {
        _Frame.Show(setup.Title, setup.Main, setup.Description, alert: setup.IconType == IconType.Alert);
        _Cancel.Show(setup.ShowCancel ? setup.CancelButtonType : null, setup.CancelText);
        _Ok.Show(setup.ShowOk ? setup.OkButtonType : null, setup.OkText);

        // An action that cannot be undone must never be one accidental key press away.
        _Recommended = setup.OkButtonType == ButtonType.Red ? CancelButton : OkButton ?? CancelButton;
        _Recommended?.Select();
        IgnoreChangeUIPanel = setup.IgnoreChangeUIPanel;
    }

    /// <summary>The texts are shown unchanged, so they must already be translated. The title and buttons have default texts.</summary>
    public sealed record SetupData(
        string Title, string Main, string Description = "", IconType IconType = IconType.None, bool ShowCancel = true, bool ShowOk = true,
        string CancelText = "", string OkText = "", ButtonType CancelButtonType = ButtonType.Blue,
        ButtonType OkButtonType = ButtonType.Green)
    {
        public bool IgnoreChangeUIPanel { get; init; }

        public string Title { get; } = OrDefault(Title, SharedStringKeys.WarningText);
        public string CancelText { get; } = OrDefault(CancelText, SharedStringKeys.CancelText);
        public string OkText { get; } = OrDefault(OkText, SharedStringKeys.OkText);

        [UnusedByGame]
        public static SetupData GetWarningPopUpWithOkButton(
            ILocalization localization, string main, string description, string buttonText = "") => new(
            localization.Get(SharedStringKeys.WarningText), main, description, IconType.Alert, ShowCancel: false,
            OkText: buttonText);

        public static SetupData GetWarningPopUpWithCancelButton(
            ILocalization localization, string main, string description, string buttonText = "") => new(
            localization.Get(SharedStringKeys.ErrorText), main, description, IconType.Alert, ShowOk: false,
            CancelText: OrDefault(buttonText, SharedStringKeys.OkText));

        static string OrDefault(string? text, string fallbackKey) =>
            string.IsNullOrEmpty(text) ? LocalizationService.Current.Get(fallbackKey) : text;
    }
}

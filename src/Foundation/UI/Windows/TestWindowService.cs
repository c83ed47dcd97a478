using Quill.UI.Windows;
using Vantor.Interface;
using VantorDI;
using Zeph.Localization;

namespace Zeph.UI.Windows;

/// <summary>How a service opens a window and hears its result. The game never does.</summary>
public sealed class TestWindowService
{
    [Dependency] readonly IWindowsService _UIWindowsService = null!;

    [UnusedByGame]
    public void Open(string text) => _UIWindowsService
        .ScheduleWindowOpening<TestWindow, TestWindow.WindowResult, TestWindow.WindowSetupData>(
            WindowParameters.Default, new(text), result => Log.Info("message from window: " + result.TestText));
}

/// <summary>The plainest window: a text goes in, and what was typed comes out.</summary>
[Window("TestWindow")]
public sealed class TestWindow : WindowBase<TestWindow.WindowResult, TestWindow.WindowSetupData>
{
    Text _Text = null!;

    public TextField InputField { get; private set; } = null!;

    protected override void Build()
    {
        var window = this.Window("", close: CloseWindow);
        _Text = window.Title;
        InputField = window.Body.Field();
        InputField.Changed += typed => Result = new WindowResult(typed);
        window.Footer.Button("", CloseWindow, ButtonKind.Primary).Says(Constants.SharedStringKeys.OkText);
    }

    protected override void InitializeWindow(WindowSetupData setup)
    {
        _Text.Value = setup.TestText;
        Result = new WindowResult(InputField.Value);
    }

    public sealed record WindowSetupData(string TestText);

    public sealed record WindowResult(string TestText);
}

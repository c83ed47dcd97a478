using Quill.UI.Windows;
using Vantor.Interface;
using Zeph.Localization;

namespace Zeph.UI.Windows;

/// <summary>An example of a service that opens a window and handles its result. The game does not use it.</summary>
public sealed class TestWindowService
{
    [Dependency] readonly IWindowsService _UIWindowsService = null!;

    [UnusedByGame]
    public void Open(string text) => _UIWindowsService
        .ScheduleWindowOpening<TestWindow, TestWindow.WindowResult, TestWindow.WindowSetupData>(
            WindowsParameters.Default with { Cache = true }, new(text), result => Log.Info("message from window: " + result.TestText));
}

/// <summary>The simplest window: it is given a text, and returns what was typed.</summary>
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

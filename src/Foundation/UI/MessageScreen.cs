using Vantor.Interface;

namespace Zeph.UI;

/// <summary>A button of a message.</summary>
public sealed record Choice(string Label, Action? Act = null);

/// <summary>
/// A message above everything else. It needs no services, and so works even when the start-up has failed. Every choice closes it.
/// </summary>
public sealed class MessageScreen : Component
{
    BoxKeys _Keys = null!;

    public required string Title { get; init; }
    public required string Text { get; init; }

    /// <summary>The technical details, for whoever can fix the problem; empty for a message that does not report a failure.</summary>
    public required string Detail { get; init; }
    public List<Button> Buttons { get; } = [];

    /// <param name="choices">From left to right; the last one is the recommended choice.</param>
    public static MessageScreen Show(string title, string text, string detail, params Choice[] choices)
    {
        var screen = Ui.Screen("Message", ScreenOrder.Message);
        screen.Object.KeepAcrossScenes();
        var message = screen.Add(new MessageScreen { Title = title, Text = text, Detail = detail, _Keys = screen.Add(new BoxKeys()) });
        screen.Shade();

        var window = screen.Window(title, width: 800);
        window.Body.Paragraph(text, new TextStyle(18), Palette.TextHi);
        if (detail.Length > 0)
        {
            var box = window.Body.Plate(Palette.Abyss.WithAlpha(0.6f), 8).Bordered(Palette.Line.WithAlpha(0.16f));
            box.AsRow(12, padding: 16, across: Align.Start).Icon("warning", 24, Palette.Warn);
            box.Paragraph("", TextStyle.Body, Palette.TextMid).Grow().Literal = detail;
        }

        foreach (var choice in choices)
        {
            var kind = choice == choices[^1] ? ButtonKind.Primary : ButtonKind.Quiet;
            message.Buttons.Add(window.Footer.Button(choice.Label, () => message.Choose(choice), kind));
        }

        message.Buttons[^1].Select();
        return message;
    }

    /// <summary>Enter presses the recommended button or, if the player navigates with the keys, the one with the focus ring.</summary>
    protected override void OnFrame()
    {
        if (_Keys.IsConfirmed && App.Interface.Focus is not { IsShown: true, Navigates: true } && Buttons[^1].IsReachable)
            Buttons[^1].Click();
    }

    void Choose(Choice choice)
    {
        if (!_Keys.TryAcceptPress())
            return;
        Object.Active = false;
        Object.Destroy();
        choice.Act?.Invoke();
    }
}

using Vantor.Interface;

namespace Zeph.UI;

/// <summary>A button of a message.</summary>
public sealed record Choice(string Label, Action? Act = null);

/// <summary>A message above everything, which needs no service and so works when the start-up has failed. A choice closes it.</summary>
public sealed class MessageScreen : Component
{
    BoxKeys _Keys = null!;

    public required string Title { get; init; }
    public required string Text { get; init; }

    /// <summary>What exactly went wrong, for whoever can mend it; empty for a message that is no failure.</summary>
    public required string Detail { get; init; }
    public List<Button> Buttons { get; } = [];

    /// <param name="choices">From left to right; the last one is the way that we recommend.</param>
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

    /// <summary>Enter takes the recommended way, unless keys lead the focus: then it presses the button that wears the ring.</summary>
    protected override void OnFrame()
    {
        if (_Keys.IsConfirmed && App.Interface.Focus is not { IsShown: true, Navigates: true } && Buttons[^1].IsReachable)
            Buttons[^1].Click();
    }

    void Choose(Choice choice)
    {
        if (!_Keys.Hears())
            return;
        Object.Active = false;
        Object.Destroy();
        choice.Act?.Invoke();
    }
}

using Vantor.Interface;

namespace Zeph.UI.Windows;

/// <summary>
/// The layout shared by dialogs and warnings: a title, a sentence with an icon, and smaller text below it. Texts that would push the buttons
/// off the screen scroll.
/// </summary>
sealed class MessageFrame
{
    const float Width = 640, MaxTextHeight = 800;

    /// <summary>The scroll bar lies in the window's margin, so that it takes no room from the texts.</summary>
    const float ScrollLane = 18;

    readonly RectTransform _Texts;
    readonly ScrollView _Scroll;
    readonly Text _Title, _Main, _Description;
    readonly Icon _Alert;

    public MessageFrame(IElement window)
    {
        var frame = window.Window("", Width);
        _Title = frame.Title.Fitted();
        Footer = frame.Footer;
        var row = frame.Body.Row(16, across: Align.Start);
        _Alert = row.Icon("warning", 32, Palette.Warn);
        _Texts = row.Box("texts").Grow();
        _Scroll = _Texts.Scroll().Stretch(new Insets(0, 0, -ScrollLane, 0));
        var texts = _Scroll.Content.AsColumn(8, new Insets(0, 0, ScrollLane, 0));
        _Main = texts.Paragraph("", new TextStyle(20), Palette.TextHi);
        _Description = texts.Paragraph("");
    }

    public RectTransform Footer { get; }

    public void Show(string title, string main, string description, bool alert)
    {
        _Title.Value = title;
        _Main.Shown(!string.IsNullOrEmpty(main)).Value = main;
        _Description.Shown(!string.IsNullOrEmpty(description)).Value = description;
        _Alert.Shown(alert);

        _Scroll.Content.RebuildLayoutNow();
        _Texts.Sized(0, Math.Min(_Scroll.Content.Size.Y, MaxTextHeight));
        _Scroll.Offset = Vector2.Zero;
    }
}

/// <summary>One place in a dialog's footer, with a button of each colour, of which at most one is shown.</summary>
sealed class DialogButton(IElement footer, Action clicked)
{
    const float MinWidth = 160;

    /// <summary>In the order of <see cref="ButtonType"/>.</summary>
    readonly Button[] _Buttons =
    [
        .. from kind in new[] { ButtonKind.Secondary, ButtonKind.Primary, ButtonKind.Danger }
           select footer.Button("", clicked, kind).With(button => button.Add(new LayoutElement { MinWidth = MinWidth })),
    ];

    public Button? Shown { get; private set; }

    public void Show(ButtonType? type, string text)
    {
        Shown = type is { } colour ? _Buttons[(int)colour] : null;
        foreach (var button in _Buttons)
            button.Shown(button == Shown).Caption!.Value = text;
    }
}

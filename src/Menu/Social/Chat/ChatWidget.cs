using Vantor.Interface;
using VantorDI;
using Zeph.Devices;
using Zeph.Localization;
using Zeph.Shell.Port;
using Zeph.UI;

namespace Zeph.Social.Chat;

/// <summary>The chat's line on the home screen: the last message, and the way to all others.</summary>
public sealed class ChatWidget : ScreenWidget
{
    const float SecondsToAppear = 0.3f;

    [Dependency] readonly InputService _Input = null!;
    [Dependency] readonly MainPanel _MainPanel = null!;

    CanvasGroup _Line = null!;

    public required Text Name { get; init; }
    public required Text Message { get; init; }
    public required Button Button { get; init; }

    /// <summary>Counts the private messages that have not been read.</summary>
    public required Badge Unread { get; init; }

    public static ChatWidget Build(IElement place)
    {
        var plate = place.Plate(Color.Clear, Metrics.IconButtonCorner).Sized(0, 56).AsRow(14, new Insets(16, 0, 14, 0)).Named("chat line");
        plate.Icon("chat", 24, Palette.TextMid);
        var line = plate.Column(0, along: Align.Center).Grow();
        var widget = new ChatWidget
        {
            _Line = line.Add(new CanvasGroup()),
            Name = line.Label("", TextStyle.SmallLabel with { LineHeight = 1.25f }).Aligned(TextAlign.Left).Shortened(),
            Message = line.Label("", TextStyle.Body with { LineHeight = 1.25f }).Aligned(TextAlign.Left).Shortened(),
            Button = plate.WithKey("T").AsPortButton().WithHint("Chat/Open"),
            Unread = plate.Badge(0),
        };
        return plate.Add(widget);
    }

    /// <param name="name">Empty for the game's own words.</param>
    public void SetMessage(string name, string text, bool isOwn = false)
    {
        if (name == Name.Literal && text == Message.Literal)
            return;
        Name.Shown(name.Length > 0).Literal = name;
        Name.Color = ChatKit.NameColor(isOwn);
        Message.Literal = text;
        Message.Color = name.Length > 0 ? Palette.TextHi : Palette.TextLow;
        _Line.Alpha = IsRunning ? 0 : 1;
    }

    protected override void OnFrame()
    {
        if (_Line.Alpha < 1)
            _Line.Alpha = Math.Min(1, _Line.Alpha + FrameSeconds / SecondsToAppear);
        if (_Input.Interface.Chat.WasPressed && _MainPanel.TakesKeys && Button.IsReachable)
            Button.Click();
    }
}

using Quill.UI.Interpolators;
using Zeph.Devices;
using Zeph.Shell.Port;
using Zeph.UI.Texts;

namespace Zeph.Social.Chat;

/// <summary>The chat's line on the home screen: the last message, and a button that opens the chat.</summary>
public sealed class ChatWidget : ScreenWidget
{
    const float FadeSeconds = 0.15f, MessageHeight = 20;

    /// <summary>A message that is too long scrolls through the line, but slowly and rarely: a port is a calm place.</summary>
    const float SecondsBetweenRuns = 5, RunningSpeed = 45;

    [Dependency] readonly InputService _InputService = null!;
    [Dependency] readonly MainPanel _MainPanel = null!;

    (string Name, string Text, bool IsOwn) _Shown;

    public ChatWidget(IElement place)
    {
        var plate = place.Plate(Color.Clear, Metrics.IconButtonCorner).Sized(0, 56).AsRow(14, new Insets(16, 0, 14, 0)).Named("chat line");
        plate.Add(this);
        plate.Icon("chat", 24, Palette.TextMid);
        var line = plate.Column(0, along: Align.Center).Grow();
        line.Add(new CanvasGroup());
        var fade = line.DrivenBy(
            new UICurveInterpolatorDriver { TransitionTime = FadeSeconds, TargetFraction = 1 },
            new UICanvasGroupInterpolator { DisableOnZero = false });
        Name = line.Label("", TextStyle.SmallLabel with { LineHeight = 1.25f }).Aligned(TextAlign.Left).Shortened();
        Message = line.Box("message").Sized(0, MessageHeight).Add(new Mask()).Label("", TextStyle.Body).Aligned(TextAlign.Left);
        Message.Add(new RunningTextComponent { TimeStop = SecondsBetweenRuns, SpeedText = RunningSpeed });
        Line = line.Add(new InterpolatorBlinkManager { Driver = fade });
        Button = plate.WithKey("T").AsPortButton().WithHint("Chat/Open");
        Unread = plate.Badge(0);
        Connect();
    }

    /// <summary>Replaces the text while the line is faded out.</summary>
    public InterpolatorBlinkManager Line { get; }
    public Text Name { get; }
    public Text Message { get; }
    public Button Button { get; }

    /// <summary>Counts the private messages that have not been read.</summary>
    public Badge Unread { get; }

    /// <param name="name">Empty for a text of the game itself.</param>
    public void SetMessage(string name, string text, bool isOwn = false)
    {
        if (_Shown == (name, text, isOwn))
            return;
        _Shown = (name, text, isOwn);
        if (IsRunning)
            Line.Blink(Write);
        else
            Write();
    }

    protected override void OnFrame()
    {
        if (_InputService.Interface.Chat.WasPressed && _MainPanel.TakesKeys && Button.IsReachable)
            Button.Click();
    }

    /// <summary>Runs late if the home screen was hidden, so it writes what is newest by then.</summary>
    void Write()
    {
        bool hasName = _Shown.Name.Length > 0;
        Name.Shown(hasName).Literal = _Shown.Name;
        Name.Color = ChatKit.NameColor(_Shown.IsOwn);
        Message.Literal = _Shown.Text;
        Message.Color = hasName ? Palette.TextHi : Palette.TextLow;
    }
}

/*
 * Each frame the server's ping is read and passed to a method that redraws the number and bars
 * only when the value has changed.
 */
using Quill.Net;
using Zeph.Hud.Widgets;
using Zeph.Localization;

namespace Zeph.Markers.Radar;

/// <summary>How long a server's room takes to answer, as a number and as one to three bars.</summary>
public sealed class PingView : Widget
{
    /// <summary>Milliseconds from which a bar is lost.</summary>
    const int LowPing = 100, MediumPing = 200;
    const int Bars = 3;

    [Dependency] readonly IGameServer? _GameServer;

    readonly Shape[] _Lines;
    readonly Text _PingText;
    /// <summary>
    /// Null until the first call of Show, so even a ping of 0 is drawn then.
    /// </summary>
    int? _Shown;

    public PingView(IElement parent)
    {
        const float Pitch = 5, Step = 4;

        parent.Box("ping").Sized(80, 18).Add(this);
        // Bars are 3 wide, 5 apart and 4, 8 and 12 high, and stay clear until a ping is shown.
        _Lines = [.. Enumerable.Range(0, Bars).Select(bar =>
            this.Plate(Color.Clear, 1).Sized(Pitch - 2, Step * (bar + 1)).At(Anchor.BottomLeft, Pitch * bar, 3))];
        _PingText = this.SeaLabel("", TextStyle.SmallLabel with { Tabular = true }).At(Anchor.Left, Pitch * Bars + 4);
    }

    public void Show(int ping)
    {
        if (ping == _Shown)
            return;

        _Shown = ping;
        _PingText.Says("Game/Radar/Ping", ping);
        // The first match wins: 99 lights three bars, 100 two, 200 one.
        var (lit, color) = ping switch { < LowPing => (Bars, Palette.Good), < MediumPing => (2, Palette.Warn), _ => (1, Palette.Bad) };
        // Unlit bars are cleared too, since a lower ping may have coloured them.
        for (int bar = 0; bar < Bars; bar++)
            _Lines[bar].Color = bar < lit ? color : Color.Clear;
    }

    protected override void OnFirstFrame() => ContainerHolder.Container.Inject(this);

    protected override void OnFrame()
    {
        if (_GameServer is not (null or OfflineGameServer))
            Show(_GameServer.Ping);
    }
}

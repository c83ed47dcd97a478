/*
 * Builds a plate at the bottom of the screen and writes the remaining time into its label. Show
 * can be called as often as every frame, because it rewrites the text only when the whole second
 * changes.
 */
using TamberLib.UI.Library;
using Vantor.Interface;
using Zeph.Localization;

namespace Zeph.Online.Backend;

/// <summary>The line above every screen that counts down to the server's maintenance.</summary>
public sealed class ConnectionStatusOverlay : Widget
{
    Text _Text = null!;
    /// <summary>
    /// No time of zero or more gives -1, so the first call writes even 0:00:00.
    /// </summary>
    long _SecondsShown = -1;

    public void Show(TimeSpan left)
    {
        if ((long)left.TotalSeconds == _SecondsShown)
            return;
        _SecondsShown = (long)left.TotalSeconds;
        // TotalHours includes the days: 1 day and 2 hours begin with 26, not 2.
        _Text.Says("SystemMaintenanceBeginsIn", $"{(long)left.TotalHours}:{left.Minutes:D2}:{left.Seconds:D2}");
    }

    [Template(Gui.Folder + nameof(ConnectionStatusOverlay))]
    static SceneObject Build()
    {
        var root = Ui.Root(nameof(ConnectionStatusOverlay)).Stretch();
        var plate = root.Plate(Palette.Abyss.WithAlpha(0.85f), 8).At(Anchor.Bottom, 0, 128).Sized(480, 40);
        plate.AsRow(12, padding: 8, across: Align.Center).Icon("warning", 24, Palette.Warn);
        root.Add(new ConnectionStatusOverlay { _Text = plate.Label("", TextStyle.Body, Palette.TextHi).Grow() });
        return root.Object;
    }
}

using TamberLib.UI.Library;
using Vantor.Interface;

namespace Zeph.UI.Parts;

/// <summary>
/// One line of status above every screen, such as the time until the server's maintenance. The text is not parsed as markup.
/// </summary>
public sealed class GenericStatusMessage : Widget
{
    /// <summary>Above all that a battle has at its foot, even on a narrow screen.</summary>
    const float FromFoot = 312;

    Text _Text = null!;

    public string Message
    {
        get => _Text.Literal;
        set => _Text.Literal = value;
    }

    [Template(Gui.Folder + nameof(GenericStatusMessage))]
    static SceneObject Build()
    {
        var root = Ui.Root(nameof(GenericStatusMessage)).Stretch();
        var plate = root.Plate(Palette.Abyss.WithAlpha(0.85f), 8).At(Anchor.Bottom, 0, FromFoot).Sized(480, 40);
        plate.AsRow(12, padding: 8, across: Align.Center).Icon("warning", 24, Palette.Warn);
        root.Add(new GenericStatusMessage { _Text = plate.Label("", TextStyle.Body, Palette.TextHi).Grow() });
        return root.Object;
    }
}

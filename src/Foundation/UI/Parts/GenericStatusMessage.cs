using TamberLib.UI.Library;
using Vantor.Interface;

namespace Zeph.UI.Parts;

/// <summary>
/// One line of status in the corner of every screen, such as the time until the server's maintenance. The text is not parsed as markup.
/// </summary>
public sealed class GenericStatusMessage : Widget
{
    /// <summary>Every screen leaves this much free above its header.</summary>
    const float Height = 20;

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
        var plate = root.Plate(Palette.Abyss.WithAlpha(0.85f)).At(Anchor.TopLeft).Sized(0, Height).AsRow(6, new Insets(10, 0));
        plate.Icon("warning", 16, Palette.Warn);
        root.Add(new GenericStatusMessage { _Text = plate.Label("", TextStyle.Small with { Tabular = true }, Palette.TextHi) });
        return root.Object;
    }
}

using Vantor.Interface;
using Zeph.UI.Parts;

namespace Zeph.Profile.Tutorials;

/// <summary>Names the control to use. All its lines are visible at once, and it is as wide as the longest one.</summary>
public sealed class TextHintWidget : HintWidget
{
    public const string TemplatePath = "Prefabs/UI/TextHintPanel";

    /// <summary>At sea this is below the sight, and above the speed and the name of a weapon that has just been chosen.</summary>
    const float AboveEdge = 344;

    Text _Lines = null!;
    TextHintConfig? _CurrentHint;

    protected override RectPositionData StartPos => new(Anchor.Bottom, new Vector2(0, AboveEdge));

    protected override void SetupPrintText(TextHintConfig hint)
    {
        _CurrentHint = hint;
        Reword();
        PrintFinished = true;
    }

    protected override void Reword() => _Lines.Value = string.Join('\n', _CurrentHint!.HintData.Select(line => line.Hint));

    [Template(TemplatePath)]
    static SceneObject Build()
    {
        var widget = OnPanel(new TextHintWidget(), "TextHintPanel").AsRow(16, new Insets(24, 16, 28, 16));
        widget.Object.Require<Shape>().Bordered(Palette.Signal.WithAlpha(0.7f), 2);
        widget.Icon("info", 28, Palette.Signal);
        widget._Lines = widget.Label("", new TextStyle(24, LineHeight: 1.35f));
        return widget.Object.Parent!;
    }
}

using System.Collections;
using Vantor.Interface;
using Zeph.UI.Parts;
using Zeph.UI.Texts;

namespace Zeph.Profile.Tutorials;

/// <summary>A header with further lines below it, which are typed one after another in the same place.</summary>
public sealed class AnnouncementWidget : HintWidget
{
    public const string TemplatePath = "Prefabs/UI/AnnouncementPanel";

    const float Width = 820, ScreenMargin = 40, StartPrintingDelay = 0.3f, SecondsBetweenLines = 2;

    /// <summary>A little faster than most people read, so that nobody has to wait for the end of a sentence.</summary>
    const float SecondsPerLetter = 0.035f;

    Text _HeaderHint = null!;
    PrintTextView _Hint = null!;
    TextHint? _Header, _Line;
    Routine? _Printing;

    protected override RectPositionData StartPos => new(Anchor.Top, new Vector2(0, -96));

    public override void HideStatement()
    {
        _Printing?.Stop();
        _Hint.Skip();
        base.HideStatement();
    }

    protected override void SetupPrintText(TextHintConfig hint)
    {
        _Header = hint.HintData[0];
        _HeaderHint.Value = _Header.Hint;
        _Hint.Shown(hint.HintData.Count > 1);
        _Line = null;
        _Printing = Start(Print(hint.HintData.Skip(1)));
    }

    protected override void Reword()
    {
        _HeaderHint.Value = _Header!.Hint;
        if (_Line is not null)
            _Hint.PrintText(_Line.Hint, skipPrinting: true);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        float width = Math.Min(Width, AvailableWidth());
        if (RectTransform.OwnSize.X != width)
            RectTransform.OwnSize = new Vector2(width, 0);
    }

    [Template(TemplatePath)]
    static SceneObject Build()
    {
        var widget = OnPanel(new AnnouncementWidget(), "AnnouncementPanel").Sized(Width, 0).AsColumn(8, new Insets(40, 22, 32, 24));
        widget.Plate(Palette.Signal, 3).Along(Anchor.Left, 6, inwards: 16, margin: 22);
        widget._HeaderHint = widget.Label("", TextStyle.ScreenTitle);
        var line = widget.Paragraph("", new TextStyle(24, LineHeight: 1.35f), Palette.TextHi);
        widget._Hint = line.Add(new PrintTextView { PrintDelay = SecondsPerLetter });
        return widget.Object.Parent!;
    }

    /// <summary>Next to a pane on the right, a 4:3 window leaves less than the whole width.</summary>
    float AvailableWidth()
    {
        bool hangsFromTheRight = RectTransform.AnchorMin.X == 1;
        float screen = RectTransform.Canvas!.Root.RectTransform.Rect.Size.X;
        return hangsFromTheRight ? screen + RectTransform.AnchoredPosition.X - ScreenMargin : Width;
    }

    IEnumerator Print(IEnumerable<TextHint> lines)
    {
        foreach (var line in lines)
        {
            if (_Line is not null)
                yield return Wait.Seconds(SecondsBetweenLines);
            _Hint.Clear();
            _Hint.PreloadText(line.Hint);
            yield return Wait.Until(() => Visible);
            yield return Wait.Seconds(StartPrintingDelay);
            _Line = line;
            _Hint.PrintText(line.Hint);
            yield return Wait.While(() => _Hint.IsPrinting);
        }

        PrintFinished = true;
    }
}

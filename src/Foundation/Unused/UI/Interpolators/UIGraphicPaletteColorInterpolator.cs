/*
 * Blends the colour of its target graphic between two palette colours, which are read again at
 * each step.
 */
using Quill.UI.Parts;
using Vantor.Interface;

namespace Quill.UI.Interpolators;

[UnusedByGame]
public class UIGraphicPaletteColorInterpolator : UIInterpolator<Graphic>
{
    public PaletteColor? StartColor { get; set; }
    public PaletteColor? FinishColor { get; set; }

    protected override void Apply(Graphic target, float fraction) => target.Color = Color.Lerp(StartColor, FinishColor, fraction);
}

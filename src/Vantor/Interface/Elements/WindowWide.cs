namespace Vantor.Interface;

/// <summary>
/// For a background on a canvas of limited width: a side that is tied to the side of the canvas reaches the edge of the window instead.
/// </summary>
public sealed class WindowWide : Widget
{
    protected override void OnFrame()
    {
        var canvas = RectTransform.Canvas!.Root;
        float beyondCanvas = (App.ScreenSize.X / canvas.ScaleFactor - canvas.RectTransform.Size.X) / 2;
        if (RectTransform.AnchorMin.X == 0)
            RectTransform.OffsetMin = RectTransform.OffsetMin with { X = -beyondCanvas };
        if (RectTransform.AnchorMax.X == 1)
            RectTransform.OffsetMax = RectTransform.OffsetMax with { X = beyondCanvas };
    }
}

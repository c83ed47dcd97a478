namespace Vantor.Interface;

/// <summary>The parts of a window. The body is a column; the footer is a row that fills from the right, primary button last.</summary>
public sealed record WindowFrame(Shape Plate, Text Title, RectTransform Body, RectTransform Footer) : IElement
{
    public RectTransform RectTransform => Plate.RectTransform;
}

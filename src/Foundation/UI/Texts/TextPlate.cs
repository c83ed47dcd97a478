using Vantor.Interface;

namespace Zeph.UI.Texts;

/// <summary>A plate that is shown, hidden and filled as one with its text.</summary>
public sealed class TextPlate : Widget
{
    public required Text Text { get; init; }

    [UnusedByGame]
    public void Setup(string value) => Text.Value = value;
}

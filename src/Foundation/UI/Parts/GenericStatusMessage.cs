using Vantor.Interface;

namespace Zeph.UI.Parts;

/// <summary>One line of status, such as "Reconnecting", shown letter for letter.</summary>
public sealed class GenericStatusMessage : Widget
{
    public required Text Text { get; init; }

    public string Message
    {
        get => Text.Literal;
        set => Text.Literal = value;
    }
}

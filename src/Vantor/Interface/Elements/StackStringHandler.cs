using System.Runtime.CompilerServices;

namespace Vantor.Interface;

/// <summary>
/// A short interpolated text on the stack. The handler of the standard library would box every number until the calling code has been
/// optimised, which takes the first seconds of each battle.
/// </summary>
[InterpolatedStringHandler]
public ref struct StackStringHandler
{
    const int MaxLetters = 64;

    Buffer _Buffer;
    int _Length;

    /// <summary>The compiler calls this, with two counts that a buffer of fixed size has no use for.</summary>
    public StackStringHandler(int literalLength, int formattedCount) { }

    public void AppendLiteral(string text)
    {
        text.CopyTo(_Buffer[_Length..]);
        _Length += text.Length;
    }

    public void AppendFormatted(string text) => AppendLiteral(text);

    public void AppendFormatted<T>(T value, string? format = null) where T : ISpanFormattable
    {
        if (!value.TryFormat(_Buffer[_Length..], out int written, format, App.Current.Interface.Numbers))
            throw new ArgumentException($"Such a text has room for {MaxLetters} letters.", nameof(value));
        _Length += written;
    }

    /// <summary>Returns the known string if it is equal, otherwise a new one.</summary>
    public readonly string ToString(string known)
    {
        ReadOnlySpan<char> letters = _Buffer[.._Length];
        return letters.SequenceEqual(known) ? known : letters.ToString();
    }

    [InlineArray(MaxLetters)]
    struct Buffer
    {
        char _First;
    }
}

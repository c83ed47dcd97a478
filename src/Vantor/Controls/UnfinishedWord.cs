namespace Vantor.Controls;

/// <summary>A word of an input method, such as one for Japanese, which may still become other letters.</summary>
/// <param name="MarkStart">From here to <see cref="MarkEnd"/> is what the next key changes. If that is nothing, the caret is there.</param>
public readonly record struct UnfinishedWord(string Text, int MarkStart, int MarkEnd);

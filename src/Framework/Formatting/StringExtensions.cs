using System.Diagnostics.CodeAnalysis;

namespace Quill.Formatting;

/// <summary>Cleans up text before it is sent, stored or parsed.</summary>
public static class StringExtensions
{
    public const string StringEmpty = "";

    [UnusedByGame]
    public static bool IsNullOrEmpty([NotNullWhen(false)] this string? value) => string.IsNullOrEmpty(value);

    [UnusedByGame]
    [return: NotNullIfNotNull(nameof(value))]
    public static string? Trunctiate(this string? value, int maxLength) => value?.Length > maxLength ? value[..maxLength] : value;

    [UnusedByGame]
    public static string RemoveClonePostfix(this string name) => name.Replace("(Clone)", "");

    /// <summary>Removes everything before the first digit and after the last, such as a currency sign.</summary>
    /// <remarks>A text whose only digit is its last character is not changed.</remarks>
    [UnusedByGame]
    public static string TrimNotNumericSymbols(this string? value)
    {
        var text = value.AsSpan();
        var first = text.IndexOfAnyInRange('0', '9');
        return first < 0 || first == text.Length - 1 ? text.ToString() : text[first..(text.LastIndexOfAnyInRange('0', '9') + 1)].ToString();
    }

    /// <summary>With a full stop, "1.234.56" becomes "1234.56".</summary>
    [UnusedByGame]
    [return: NotNullIfNotNull(nameof(value))]
    public static string? RemoveCharsExceptLast(this string? value, char separator)
    {
        if (string.IsNullOrWhiteSpace(value))
            return value;

        var last = value.LastIndexOf(separator);
        return last < 0 ? value : value[..last].Replace(separator.ToString(), "") + value[last..];
    }

    /// <summary>Keeps digits and decimal marks: "1,5 kg" becomes "1.5".</summary>
    [UnusedByGame]
    public static string RemoveNotNumericSymbols(this string? value) =>
        string.Concat((value ?? "").Replace(',', '.').Where(character => char.IsDigit(character) || character == '.'));

    [return: NotNullIfNotNull(nameof(text))]
    public static string? RemoveSurrogates(this string? text) =>
        text?.Any(char.IsSurrogate) == true ? string.Concat(text.Where(character => !char.IsSurrogate(character))) : text;
}

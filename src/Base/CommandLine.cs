using System.Globalization;

namespace Vantor;

/// <summary>The words a program was started with: switches like <c>--data DIR</c>.</summary>
public sealed class CommandLine(params string[] words)
{
    public IReadOnlyList<string> Words => words;

    public bool Has(string name) => words.Contains(name);

    /// <summary>The word after a switch; null without the switch or when another follows.</summary>
    public string? Value(string name)
    {
        int next = Array.LastIndexOf(words, name) + 1;
        return next > 0 && next < words.Length && !words[next].StartsWith("--", StringComparison.Ordinal) ? words[next] : null;
    }

    public T? Number<T>(string name) where T : struct, IParsable<T>
    {
        if (!Has(name))
            return null;
        return T.TryParse(Value(name), CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new PlainException($"{name} needs a number, not '{Value(name)}'.");
    }
}

using System.Globalization;
using System.Text.RegularExpressions;

namespace Vantor;

/// <summary>The words a program was started with: switches like <c>--data DIR</c>.</summary>
public sealed class CommandLine(params string[] words)
{
    public bool Has(string name) => words.Contains(name);

    /// <summary>The word after a switch; null if the switch is missing or another switch follows.</summary>
    public string? Value(string name)
    {
        int next = Array.LastIndexOf(words, name) + 1;
        return next > 0 && next < words.Length && !words[next].StartsWith("--", StringComparison.Ordinal) ? words[next] : null;
    }

    /// <summary>
    /// Checks the words against a help text whose lines begin like <c>--name</c>, <c>--name VALUE</c> or <c>--name [VALUE]</c>.
    /// </summary>
    /// <exception cref="PlainException">A switch is unknown or lacks its value, or a word belongs to no switch.</exception>
    public void RefuseAllBut(string usage)
    {
        var values = Regex.Matches(usage, @"^ *(--[a-z-]+)(?: ([^ a-z]\S*))?", RegexOptions.Multiline)
            .DistinctBy(line => line.Groups[1].Value)
            .ToDictionary(line => line.Groups[1].Value, line => line.Groups[2].Value);
        for (int i = 0; i < words.Length; i++)
        {
            if (!values.TryGetValue(words[i], out string? value))
                throw new PlainException($"'{words[i]}' is not understood.\nThe switches are:\n{usage}");
            if (value.Length > 0 && words.ElementAtOrDefault(i + 1) is { Length: > 0 } next
                && !next.StartsWith("--", StringComparison.Ordinal))
                i++;
            else if (value is [not '[', ..])
                throw new PlainException($"{words[i]} needs a value, as in {words[i]} {value}.");
        }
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

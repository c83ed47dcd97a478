namespace Vantor.Entities;

/// <summary>The order of all systems, read from a text; <c>content/Frame.txt</c> is the game's and explains the form.</summary>
public sealed class FrameTable
{
    const string GameFile = "Frame.txt";
    const int Indent = 2;

    readonly List<FrameLine> _Lines = [];

    FrameTable(string source) => Source = source;

    /// <summary>The game's own table.</summary>
    public static FrameTable Game => field ??= Parse(ContentFiles.Shipped.ReadText(GameFile), ContentFiles.DisplayPath(GameFile));

    /// <summary>Where the text came from, for messages.</summary>
    public string Source { get; }

    public IReadOnlyList<FrameLine> Lines => _Lines;

    public IEnumerable<FrameLine> Systems => _Lines.Where(line => line.Kind is LineKind.System);

    /// <exception cref="ContentException">The text is broken; the message names the line.</exception>
    public static FrameTable Parse(string text, string source = "frame table")
    {
        var table = new FrameTable(source);
        var phase = Phase.Simulation;
        var number = 0;
        foreach (var raw in text.Split('\n'))
        {
            number++;
            var line = raw.Split('#')[0].TrimEnd();
            if (line is ['[', .. var name, ']'])
                phase = Enum.TryParse(name, true, out Phase named) ? named : throw table.Broken(number, $"unknown phase '{name}'");
            else if (line.Length > 0)
                table.Append(table.ParseLine(line, number, phase));
        }

        var playbacks = table._Lines.Where(line => line.Kind is LineKind.Playback).Select(line => line.Playback).ToHashSet();
        if (table.Systems.FirstOrDefault(line => line.Playback != 0 && !playbacks.Contains(line.Playback)) is { } lost)
            throw table.Broken(lost.Number, $"there is no playback {lost.Playback}");
        return table;
    }

    /// <summary>The classes that no line lists, and that would therefore never run.</summary>
    public List<Type> Unlisted(IEnumerable<Type> systems)
    {
        var named = Systems.Select(line => line.Name).ToHashSet();
        return [.. systems.Where(type => !named.Contains(type.Name))];
    }

    /// <summary>Logs each class that no line lists, once.</summary>
    public void ReportUnlisted(IEnumerable<Type> systems)
    {
        foreach (var system in Unlisted(systems))
            Log.Once(LogLevel.Error, $"{Source} has no line for {system.Name}, so it never runs.");
    }

    FrameLine ParseLine(string text, int number, Phase phase)
    {
        var spaces = text.Length - text.TrimStart(' ').Length;
        if (spaces % Indent != 0)
            throw Broken(number, $"indent by {Indent} spaces for each group");

        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var line = new FrameLine(number, LineKind.System, words[0].TrimEnd(':'), phase, spaces / Indent);
        if (words is ["playback", var which] && int.TryParse(which, out var playback) && playback > 0)
            return line with { Kind = LineKind.Playback, Name = $"playback {playback}", Playback = playback };
        if (!char.IsAsciiLetterUpper(words[0][0]) || !line.Name.All(char.IsAsciiLetterOrDigit))
            throw Broken(number, $"'{words[0]}' is not the name of a system or group");
        if (words[0].EndsWith(':'))
            line = line with { Kind = LineKind.Group };

        for (var i = 1; i < words.Length && line.Needs.Length == 0; i++)
        {
            line = (words[i], line.Kind) switch
            {
                ("*", _) => line,
                (var worlds, _) when worlds.All(char.IsAsciiLetterUpper) => line with { Worlds = worlds },
                ("s", LineKind.System) when phase is not Phase.Fixed => line with { AfterSteps = true },
                ([>= '1' and <= '9' and var digit], LineKind.System) => line with { Playback = digit - '0' },
                ("needs", LineKind.System) when i + 1 < words.Length => line with { Needs = words[(i + 1)..] },
                _ => throw Broken(number, $"cannot read '{words[i]}'"),
            };
        }

        return line;
    }

    void Append(FrameLine line)
    {
        var deepest = _Lines is [.., var last] && last.Phase == line.Phase ? last.Depth + (last.Kind is LineKind.Group ? 1 : 0) : 0;
        if (line.Depth > deepest)
            throw Broken(line.Number, $"{line.Name} is indented, but no group opens above it");
        if (_Lines.Find(other => other.Name == line.Name) is { } twin)
            throw Broken(line.Number, $"{line.Name} already stands in line {twin.Number}");
        _Lines.Add(line);
    }

    ContentException Broken(int number, string problem) => new($"{Source}, line {number}", problem);
}

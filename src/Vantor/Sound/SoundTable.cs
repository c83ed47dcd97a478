using System.Globalization;
using System.Text.RegularExpressions;

namespace Vantor.Sound;

/// <summary>Ambience belongs to the music, since it starts and fades with it.</summary>
public enum SoundGroup { Effects, Music, Voice }

/// <summary>One file of <c>content/Sounds</c> and how it is meant to be played.</summary>
/// <param name="IsFlat">Heard without a position.</param>
/// <param name="Near">Full volume up to here, in metres.</param>
/// <param name="Far">Silent from here.</param>
/// <param name="Gate">Seconds after a start in which another start from the same source is dropped.</param>
/// <param name="Afar">The sound that is heard instead from far away.</param>
public sealed record SoundInfo(
    string Name, SoundGroup Group, bool Loops, bool IsFlat, float Volume, float Near, float Far,
    float PitchLow, float PitchHigh, float Gate, float Seconds, string? Afar);

/// <summary>The table <c>content/Sounds/sounds.csv</c>. Files numbered "name_1", "name_2" are also the variants of "name".</summary>
public sealed partial class SoundTable
{
    public const string Folder = "Sounds";

    const string File = Folder + "/sounds.csv";

    readonly Dictionary<string, List<SoundInfo>> _ByName = [];

    public SoundTable(ContentFiles content)
    {
        string[] lines = content.Find(File) is null ? [] : content.ReadText(File).Split('\n', StringSplitOptions.TrimEntries);
        for (int i = 1; i < lines.Length; i++)
        {
            try
            {
                if (lines[i].Length > 0)
                    Add(Parse(lines[i].Split(',')));
            }
            catch (FormatException exception)
            {
                Log.Error($"{ContentFiles.DisplayPath(File)}: line {i + 1}: {exception.Message}");
            }
        }
    }

    public IEnumerable<SoundInfo> All => _ByName.Values.SelectMany(variants => variants).Distinct();

    /// <summary>Empty for an unknown name.</summary>
    public IReadOnlyList<SoundInfo> Variants(string name) => _ByName.GetValueOrDefault(name) ?? [];

    static SoundInfo Parse(string[] cells)
    {
        if (cells.Length < 13)
            throw new FormatException("expected 13 columns");
        var group = cells[1] switch
        {
            "SFX" => SoundGroup.Effects,
            "Music" => SoundGroup.Music,
            "Voice" => SoundGroup.Voice,
            var other => throw new FormatException($"unknown group '{other}'"),
        };
        string? afar = cells[12] is "" ? null : cells[12];
        return new SoundInfo(
            cells[0], group, cells[2] == "1", cells[3] == "1", At(4), At(5), At(6), At(7), At(8), At(9), At(10), afar);

        float At(int column) => float.Parse(cells[column], CultureInfo.InvariantCulture);
    }

    [GeneratedRegex(@"_\d+$")]
    private static partial Regex VariantNumber();

    void Add(SoundInfo info)
    {
        foreach (string name in (HashSet<string>)[info.Name, VariantNumber().Replace(info.Name, "")])
        {
            _ByName.TryAdd(name, []);
            _ByName[name].Add(info);
        }
    }
}

using System.Reflection;

namespace Quill.Room.Synchronization;

/// <summary>Diffs of one kind of record, and of lists of it. Results share records with their inputs: nobody may change either.</summary>
static class RecordDiff<T> where T : class, IEquatable<T>, new()
{
    static readonly FieldInfo[] _Fields = typeof(T).GetFields(BindingFlags.Public | BindingFlags.Instance);

    /// <summary>A record with only the fields that changed.</summary>
    public static T? GetDiff(T? old, T? current)
    {
        if (old is null || current is null)
            return current;

        var diff = new T();
        if (old.Equals(current))
            return diff;

        foreach (var field in _Fields)
        {
            object? value = field.GetValue(current);
            if (!Equals(value, field.GetValue(old)))
                field.SetValue(diff, value);
        }

        return diff;
    }

    public static T? Merge(T? source, T? diff)
    {
        if (source is null || diff is null)
            return diff ?? source;

        var merged = new T();
        foreach (var field in _Fields)
            field.SetValue(merged, field.GetValue(diff) ?? field.GetValue(source));
        return merged;
    }

    /// <summary>Null if nothing changed, the whole list if its length did, otherwise a diff for each place.</summary>
    public static List<T>? GetListDiff(List<T>? old, List<T>? current)
    {
        if (old is null || old.Count != current?.Count)
            return current;
        if (old == current || old.SequenceEqual(current))
            return null;

        var unchanged = new T();
        return [.. current.Select((row, place) => row.Equals(old[place]) ? unchanged : GetDiff(old[place], row)!)];
    }

    public static List<T>? MergeList(List<T>? source, List<T>? diff)
    {
        if (source is null || source.Count != diff?.Count)
            return diff ?? source;

        var unchanged = new T();
        return [.. diff.Select((row, place) => unchanged.Equals(row) ? source[place] : Merge(source[place], row)!)];
    }

    /// <summary>The current list, made of the previous one's rows wherever they are the same.</summary>
    public static List<T>? ShareUnchanged(List<T>? previous, List<T>? current)
    {
        if (previous is null || current is null)
            return current;

        int shared = 0;
        for (int place = 0; place < Math.Min(previous.Count, current.Count); place++)
        {
            if (!current[place].Equals(previous[place]))
                continue;

            current[place] = previous[place];
            shared++;
        }

        return shared == previous.Count && shared == current.Count ? previous : current;
    }
}

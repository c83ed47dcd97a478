using System.Linq.Expressions;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Quill.Room.Synchronization;

/// <summary>Diffs of one kind of record, and of lists of it. Results share records with their inputs, so neither may be changed.</summary>
static class RecordDiff<T> where T : class, IEquatable<T>, new()
{
    static readonly Func<T, T, T> _Diff = FieldByField(nameof(IfChanged));
    static readonly Func<T, T, T> _Merge = FieldByField(nameof(IfPresent));
    static readonly T _Unchanged = new();

    public static void Prepare() => RuntimeHelpers.RunClassConstructor(typeof(RecordDiff<T>).TypeHandle);

    /// <summary>A record with only the fields that changed.</summary>
    public static T? GetDiff(T? old, T? current)
    {
        if (old is null || current is null)
            return current;
        return old.Equals(current) ? _Unchanged : _Diff(old, current);
    }

    public static T? Merge(T? source, T? diff)
    {
        if (source is null || diff is null)
            return diff ?? source;
        return _Unchanged.Equals(diff) ? source : _Merge(source, diff);
    }

    /// <summary>Null if nothing changed, the whole list if its length changed, otherwise a diff for each row.</summary>
    public static List<T>? GetListDiff(List<T>? old, List<T>? current)
    {
        if (old is null || old.Count != current?.Count)
            return current;
        if (old == current || old.SequenceEqual(current))
            return null;

        return RowByRow(old, current, GetDiff);
    }

    public static List<T>? MergeList(List<T>? source, List<T>? diff)
    {
        if (source is null || source.Count != diff?.Count)
            return diff ?? source;

        return RowByRow(source, diff, Merge);
    }

    /// <summary>The current list, reusing the previous list's rows where they are equal.</summary>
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

    static List<T> RowByRow(List<T> first, List<T> second, Func<T, T, T?> combine)
    {
        var rows = new List<T>(first.Count);
        for (int place = 0; place < first.Count; place++)
            rows.Add(combine(first[place], second[place])!);
        return rows;
    }

    static TField? IfChanged<TField>(TField old, TField current) =>
        EqualityComparer<TField>.Default.Equals(old, current) ? default : current;

    static TField IfPresent<TField>(TField source, TField diff) => diff ?? source;

    /// <summary>Compiles <c>(a, b) => new T { X = rule(a.X, b.X), ... }</c>. Reflection would box every value of every row.</summary>
    static Func<T, T, T> FieldByField(string rule)
    {
        var (first, second) = (Expression.Parameter(typeof(T)), Expression.Parameter(typeof(T)));
        var fields = typeof(T).GetFields(BindingFlags.Public | BindingFlags.Instance).Select(field => Expression.Bind(
            field,
            Expression.Call(
                typeof(RecordDiff<T>), rule, [field.FieldType], Expression.Field(first, field), Expression.Field(second, field))));
        return Expression.Lambda<Func<T, T, T>>(Expression.MemberInit(Expression.New(typeof(T)), fields), first, second).Compile();
    }
}

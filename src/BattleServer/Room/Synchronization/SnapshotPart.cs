/*
 * Lets snapshot code handle every field through untyped values, while the comparing and merging
 * stay typed. Of picks the subclass that suits a field and closes it over the record's type, so
 * the casts from object happen only inside the subclasses. Capture takes a value from a provider
 * of ProviderType; GetDiff and Merge then hand values to RecordDiff, which holds the rules.
 */
using System.Reflection;

namespace Quill.Room.Synchronization;

/// <summary>One field of a snapshot, a record or a list of records, handled the same way.</summary>
abstract class SnapshotPart
{
    public FieldInfo Field { get; private set; } = null!;
    public abstract Type ProviderType { get; }

    public static SnapshotPart Of(FieldInfo field)
    {
        bool isList = field.FieldType.IsGenericType && field.FieldType.GetGenericTypeDefinition() == typeof(List<>);
        var record = isList ? field.FieldType.GenericTypeArguments[0] : field.FieldType;
        if (!record.IsDefined(typeof(DiffDataAttribute)))
            throw new NotSupportedException($"The snapshot's field {field.Name} holds {record.Name}, which is not marked [DiffData].");

        // A field of type List<Row> gets a ListPart<Row>, a field of type Row a RecordPart<Row>.
        // MakeGenericType throws if the record breaks the constraints: a class, equatable to
        // itself, with a public parameterless constructor.
        var part = (SnapshotPart)Activator.CreateInstance((isList ? typeof(ListPart<>) : typeof(RecordPart<>)).MakeGenericType(record))!;
        part.Field = field;
        return part;
    }

    public abstract void Prepare();
    public abstract object? Capture(object provider, object? previous);
    public abstract object? GetDiff(object? old, object? current);
    public abstract object? Merge(object? source, object? diff);

    sealed class RecordPart<T> : SnapshotPart where T : class, IEquatable<T>, new()
    {
        public override Type ProviderType => typeof(ISnapshotDataProvider<T>);

        public override void Prepare() => RecordDiff<T>.Prepare();
        /// <summary>
        /// Ignores the previous value and stores the provider's own record, so a provider that
        /// changed it afterwards would change the stored snapshot as well.
        /// </summary>
        public override object? Capture(object provider, object? previous) => ((ISnapshotDataProvider<T>)provider).SnapshotData;
        public override object? GetDiff(object? old, object? current) => RecordDiff<T>.GetDiff((T?)old, (T?)current);
        public override object? Merge(object? source, object? diff) => RecordDiff<T>.Merge((T?)source, (T?)diff);
    }

    sealed class ListPart<T> : SnapshotPart where T : class, IEquatable<T>, new()
    {
        public override Type ProviderType => typeof(ISnapshotDataProvider<List<T>>);

        public override void Prepare() => RecordDiff<T>.Prepare();

        /// <summary>
        /// Shares unchanged rows with the previous snapshot, so a long history needs little more memory than the changes in it.
        /// </summary>
        public override object? Capture(object provider, object? previous) =>
            RecordDiff<T>.ShareUnchanged((List<T>?)previous, ((ISnapshotDataProvider<List<T>>)provider).SnapshotData);

        public override object? GetDiff(object? old, object? current) => RecordDiff<T>.GetListDiff((List<T>?)old, (List<T>?)current);
        public override object? Merge(object? source, object? diff) => RecordDiff<T>.MergeList((List<T>?)source, (List<T>?)diff);
    }
}

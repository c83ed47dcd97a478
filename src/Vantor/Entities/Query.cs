namespace Vantor.Entities;

/// <summary>A description of entities by what they carry; it fits every world and is meant to live in a static field.</summary>
/// <example><code>static readonly Query _Afloat = Query.All&lt;BuoyantBody, TransformData&gt;().None&lt;DeadTag&gt;();</code></example>
public sealed class Query
{
    static int _Count;

    internal readonly ComponentType[] AllOf, NoneOf, AnyOf, PresentOf;

    /// <summary>The index under which each world keeps the stores that the query uses.</summary>
    internal readonly int Id = Interlocked.Increment(ref _Count) - 1;

    Query(ComponentType[] all, ComponentType[] none, ComponentType[] any, ComponentType[] present) =>
        (AllOf, NoneOf, AnyOf, PresentOf) = (all, none, any, present);

    /// <summary>Every entity but the prototypes; the start of a query that requires nothing.</summary>
    public static Query Everything { get; } = new([], [], [], []);

    /// <summary>Entities that carry all of these, switched on.</summary>
    public static Query All(params Type[] types) => Everything.And(types);

    /// <summary>Requires more types, as <see cref="All"/> does.</summary>
    public Query And(params Type[] types) => new(Join(AllOf, types), NoneOf, AnyOf, PresentOf);

    /// <summary>Leaves out entities that carry one of these, switched on.</summary>
    public Query None(params Type[] types) => new(AllOf, Join(NoneOf, types), AnyOf, PresentOf);

    /// <summary>Requires at least one of these, switched on.</summary>
    public Query Any(params Type[] types) => new(AllOf, NoneOf, Join(AnyOf, types), PresentOf);

    /// <summary>Requires a type whether it is switched on or off.</summary>
    public Query Present<T>() where T : IEntityData => new(AllOf, NoneOf, AnyOf, Join(PresentOf, [typeof(T)]));

    public static Query All<T1>() where T1 : IEntityData => All(typeof(T1));

    public static Query All<T1, T2>() where T1 : IEntityData where T2 : IEntityData => All(typeof(T1), typeof(T2));

    public static Query All<T1, T2, T3>()
        where T1 : IEntityData where T2 : IEntityData where T3 : IEntityData =>
        All(typeof(T1), typeof(T2), typeof(T3));

    public static Query All<T1, T2, T3, T4>()
        where T1 : IEntityData where T2 : IEntityData where T3 : IEntityData where T4 : IEntityData =>
        All(typeof(T1), typeof(T2), typeof(T3), typeof(T4));

    public static Query All<T1, T2, T3, T4, T5>()
        where T1 : IEntityData where T2 : IEntityData where T3 : IEntityData where T4 : IEntityData
        where T5 : IEntityData =>
        All(typeof(T1), typeof(T2), typeof(T3), typeof(T4), typeof(T5));

    public static Query All<T1, T2, T3, T4, T5, T6>()
        where T1 : IEntityData where T2 : IEntityData where T3 : IEntityData where T4 : IEntityData
        where T5 : IEntityData where T6 : IEntityData =>
        All(typeof(T1), typeof(T2), typeof(T3), typeof(T4), typeof(T5), typeof(T6));

    public Query And<T1>() where T1 : IEntityData => And(typeof(T1));

    public Query And<T1, T2>() where T1 : IEntityData where T2 : IEntityData => And(typeof(T1), typeof(T2));

    public Query And<T1, T2, T3>()
        where T1 : IEntityData where T2 : IEntityData where T3 : IEntityData =>
        And(typeof(T1), typeof(T2), typeof(T3));

    public Query And<T1, T2, T3, T4>()
        where T1 : IEntityData where T2 : IEntityData where T3 : IEntityData where T4 : IEntityData =>
        And(typeof(T1), typeof(T2), typeof(T3), typeof(T4));

    public Query None<T1>() where T1 : IEntityData => None(typeof(T1));

    public Query None<T1, T2>() where T1 : IEntityData where T2 : IEntityData => None(typeof(T1), typeof(T2));

    public Query None<T1, T2, T3>()
        where T1 : IEntityData where T2 : IEntityData where T3 : IEntityData =>
        None(typeof(T1), typeof(T2), typeof(T3));

    public Query Any<T1, T2>() where T1 : IEntityData where T2 : IEntityData => Any(typeof(T1), typeof(T2));

    public Query Any<T1, T2, T3>()
        where T1 : IEntityData where T2 : IEntityData where T3 : IEntityData =>
        Any(typeof(T1), typeof(T2), typeof(T3));

    static ComponentType[] Join(ComponentType[] known, Type[] more) => [.. known, .. more.Select(ComponentType.Of)];
}

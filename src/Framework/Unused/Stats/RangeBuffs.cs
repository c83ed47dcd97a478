/*
 * Defines range buffs for float and integer stats, each paired with its handler class through
 * HandlerType. A handler names its stat type and its buff class as type arguments, and passes its
 * priority to the aggregating base class. The results are fixed or copied from the input, so
 * neither the buffs present nor the predicate affects them.
 */
namespace Quill.Stats;

// Configuration can name the range kinds, but no rule uses their two numbers and the game never creates one.

/// <summary>Sets a float stat to 0.</summary>
[UnusedByGame]
public class AbsoluteBuffRange(float startValue, float endValue) : BuffValueRange<float>(startValue, endValue)
{
    public override BuffValueType BuffType => BuffValueType.NumericAbsoluteRange;
    public override Type HandlerType => typeof(AbsoluteBuffRangeHandler);
}

/// <summary>Leaves a float stat as it is.</summary>
[UnusedByGame]
public class PercentageBuffRange(float startValue, float endValue) : BuffValueRange<float>(startValue, endValue)
{
    public override BuffValueType BuffType => BuffValueType.NumericPercentageRange;
    public override Type HandlerType => typeof(PercentageBuffRangeHandler);
}

/// <summary>Sets an integer stat to 0.</summary>
[UnusedByGame]
public class IntAbsoluteBuffRange(float startValue, float endValue) : BuffValueRange<float>(startValue, endValue)
{
    /// <summary>
    /// The same kind as for the float buff, so only HandlerType tells the two apart. The bounds are
    /// floats here too, although the stat is an integer.
    /// </summary>
    public override BuffValueType BuffType => BuffValueType.NumericAbsoluteRange;
    public override Type HandlerType => typeof(IntAbsoluteBuffRangeHandler);
}

/// <summary>Sets an integer stat to 0, after the absolute buffs.</summary>
[UnusedByGame]
public class IntPercentageBuffRange(float startValue, float endValue) : BuffValueRange<float>(startValue, endValue)
{
    public override BuffValueType BuffType => BuffValueType.NumericPercentageRange;
    public override Type HandlerType => typeof(IntPercentageBuffRangeHandler);
}

[UnusedByGame]
public class AbsoluteBuffRangeHandler(StatsController? context, StatBase stat)
    : AggregatingBuffHandler<float, AbsoluteBuffRange>(context, stat, AbsolutePriority)
{
    /// <summary>
    /// Discards the incoming value, so whatever was worked out before this handler is lost.
    /// </summary>
    public override float GetBuffedValue(float statValue, Func<BuffValue, bool>? predicate) => 0;
}

[UnusedByGame]
public class PercentageBuffRangeHandler(StatsController? context, StatBase stat)
    : AggregatingBuffHandler<float, PercentageBuffRange>(context, stat, PercentagePriority)
{
    /// <summary>
    /// Hands on what it receives: 12 stays 12, and a 0 from the absolute range handler stays 0.
    /// </summary>
    public override float GetBuffedValue(float statValue, Func<BuffValue, bool>? predicate) => statValue;
}

[UnusedByGame]
public class IntAbsoluteBuffRangeHandler(StatsController? context, StatBase stat)
    : AggregatingBuffHandler<int, IntAbsoluteBuffRange>(context, stat, AbsolutePriority)
{
    public override int GetBuffedValue(int statValue, Func<BuffValue, bool>? predicate) => 0;
}

[UnusedByGame]
public class IntPercentageBuffRangeHandler(StatsController? context, StatBase stat)
    : AggregatingBuffHandler<int, IntPercentageBuffRange>(context, stat, PercentagePriority)
{
    /// <summary>
    /// Differs from the float percentage handler, which keeps its input: here 12 becomes 0. Code
    /// that switches a stat between float and integer therefore changes the result.
    /// </summary>
    public override int GetBuffedValue(int statValue, Func<BuffValue, bool>? predicate) => 0;
}

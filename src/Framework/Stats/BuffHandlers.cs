namespace Quill.Stats;

/// <summary>Calculates the effect of one kind of buff on one stat.</summary>
public abstract class BaseBuffHandler : BuffBase
{
    protected const int AbsolutePriority = 50;
    protected const int PercentagePriority = 51;
    protected const int ReplacingPriority = 100;
}

/// <summary>A handler for stats over <typeparamref name="T"/>.</summary>
public abstract class BuffHandler<T> : BaseBuffHandler
{
    protected BuffHandler(StatsController? context, StatBase statContext) => (Context, StatContext) = (context, statContext);

    public abstract T GetBuffedValue(T statValue, Func<BuffValue, bool>? predicate);
}

/// <summary>A handler that combines all buffs of one kind.</summary>
public abstract class AggregatingBuffHandler<T, TAggregated>(StatsController? context, StatBase stat, int priority)
    : BuffHandler<T>(context, stat) where TAggregated : BuffValue
{
    public override int Priority => priority;

    protected IEnumerable<TAggregated> GetAggregatedBuffs(Func<BuffValue, bool>? predicate) =>
        StatContext!.Buffs.OfType<TAggregated>().Where(buff => predicate?.Invoke(buff) ?? true);

    /// <summary>Added up in double precision, so that the result does not depend on the order.</summary>
    protected static float Sum(IEnumerable<BuffValue<float>> buffs) => (float)buffs.Sum(buff => (double)buff.Value);
}

/// <summary>Adds the sum of its buffs.</summary>
public class AbsoluteBuffHandler(StatsController? context, StatBase stat)
    : AggregatingBuffHandler<float, AbsoluteBuff>(context, stat, AbsolutePriority)
{
    public override float GetBuffedValue(float statValue, Func<BuffValue, bool>? predicate) =>
        Sum(GetAggregatedBuffs(predicate)) + statValue;
}

/// <summary>Adds up the fractions first and applies them once: 10 % and 20 % make 30 %.</summary>
public class PercentageBuffHandler(StatsController? context, StatBase stat)
    : AggregatingBuffHandler<float, PercentageBuff>(context, stat, PercentagePriority)
{
    public override float GetBuffedValue(float statValue, Func<BuffValue, bool>? predicate) =>
        Sum(GetAggregatedBuffs(predicate)) * statValue + statValue;
}

/// <summary>Adds the sum of its buffs and rounds half to even.</summary>
public class IntAbsoluteBuffHandler(StatsController? context, StatBase stat)
    : AggregatingBuffHandler<int, IntAbsoluteBuff>(context, stat, AbsolutePriority)
{
    public override int GetBuffedValue(int statValue, Func<BuffValue, bool>? predicate) =>
        (int)Math.Round(Sum(GetAggregatedBuffs(predicate)) + statValue, MidpointRounding.ToEven);
}

/// <summary>Applies the sum of its fractions and rounds half away from zero.</summary>
public class IntPercentageBuffHandler(StatsController? context, StatBase stat)
    : AggregatingBuffHandler<int, IntPercentageBuff>(context, stat, PercentagePriority)
{
    public override int GetBuffedValue(int statValue, Func<BuffValue, bool>? predicate) =>
        (int)Math.Round(Sum(GetAggregatedBuffs(predicate)) * statValue + statValue, MidpointRounding.AwayFromZero);
}

/// <summary>The last replacing buff wins, even one that the predicate would leave out.</summary>
public class ReplacingBuffHandler(StatsController? context, StatBase stat) : BuffHandler<float>(context, stat)
{
    public override int Priority => ReplacingPriority;

    public override float GetBuffedValue(float statValue, Func<BuffValue, bool>? predicate) =>
        StatContext!.Buffs.OfType<ReplacingBuff>().LastOrDefault()?.Value ?? statValue;
}

namespace Quill.Stats;

/// <summary>How configuration names a kind of buff. The numbers are stored, so they must not change.</summary>
public enum BuffValueType
{
    NumericAbsolute = 0,
    NumericPercentage = 1,
    NumericReplacing = 2,
    IntNumericAbsolute = 3,
    IntNumericPercentage = 4,
    NumericAbsoluteRange = 5,
    NumericPercentageRange = 6,
    None = 7,
}

/// <summary>An entry in a stat's list: either a buff value, or the handler that calculates with such values.</summary>
public abstract class BuffBase
{
    public StatsController? Context { get; internal set; }

    /// <summary>
    /// The stat that this was last added to. Buff values are shared between stats, so never use this property of a buff value in
    /// calculations.
    /// </summary>
    public StatBase? StatContext { get; internal set; }

    /// <summary>Handlers run in ascending order.</summary>
    public abstract int Priority { get; }
}

/// <summary>A change to a numeric stat.</summary>
public abstract class BuffValue : BuffBase
{
    public override int Priority => 0;

    /// <summary>The kind of calculation; the integer buffs have the same kinds as the float ones.</summary>
    public abstract BuffValueType BuffType { get; }

    public abstract Type HandlerType { get; }
}

/// <summary>A buff of one number.</summary>
public abstract class BuffValue<T>(T value) : BuffValue
{
    public T Value { get; } = value;
}

/// <summary>Adds a number to a float stat.</summary>
public class AbsoluteBuff(float value) : BuffValue<float>(value)
{
    public override BuffValueType BuffType => BuffValueType.NumericAbsolute;
    public override Type HandlerType => typeof(AbsoluteBuffHandler);
}

/// <summary>Adds a fraction of a float stat to it: 0.1 is ten per cent.</summary>
public class PercentageBuff(float value) : BuffValue<float>(value)
{
    public override BuffValueType BuffType => BuffValueType.NumericPercentage;
    public override Type HandlerType => typeof(PercentageBuffHandler);
}

/// <summary>Sets a float stat, whatever other buffs it has.</summary>
public class ReplacingBuff(float value) : BuffValue<float>(value)
{
    public override BuffValueType BuffType => BuffValueType.NumericReplacing;
    public override Type HandlerType => typeof(ReplacingBuffHandler);
}

/// <summary>Adds a number to an integer stat.</summary>
public class IntAbsoluteBuff(float value) : BuffValue<float>(value)
{
    public override BuffValueType BuffType => BuffValueType.NumericAbsolute;
    public override Type HandlerType => typeof(IntAbsoluteBuffHandler);
}

/// <summary>Adds a fraction of an integer stat to it.</summary>
public class IntPercentageBuff(float value) : BuffValue<float>(value)
{
    public override BuffValueType BuffType => BuffValueType.NumericPercentage;
    public override Type HandlerType => typeof(IntPercentageBuffHandler);
}

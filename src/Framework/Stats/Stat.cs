using Quill.Settings;

namespace Quill.Stats;

/// <summary>One named value of a ship, weapon or ability, with the buffs that affect it.</summary>
public abstract class StatBase(string id)
{
    public string Id { get; } = id;

    /// <summary>The controller that owns this stat.</summary>
    public StatsController? Context { get; internal set; }

    /// <summary>The buff values in the order in which they were added, and between them one handler for each kind present.</summary>
    public List<BuffBase> Buffs { get; } = [];

    public virtual string? DisplayValue => null;

    /// <summary>An object that is added twice counts twice.</summary>
    public abstract void AddBuff(BuffBase buff);

    public abstract void RemoveBuff(BuffBase buff);

    /// <summary>Takes over the raw value of a stat of the same value type, and keeps its own buffs.</summary>
    public abstract void UpdateValue(object? updatedStat);
}

/// <summary>A stat whose buffed value is calculated when the buffs or the raw value change, so that reading it is cheap.</summary>
public abstract class Stat<T>(string id, T rawValue) : StatBase(id)
{
    public T RawValue { get; private set; } = rawValue;

    public T BuffedValue => ReactiveBuffedValue.Value;

    public abstract IReadonlyReactiveProperty<T> ReactiveBuffedValue { get; }

    public override string? DisplayValue => BuffedValue?.ToString();

    /// <summary>Recalculates the value, using only the buffs that the predicate accepts.</summary>
    public T GetBuffedValue(Func<BuffValue, bool>? predicate = null)
    {
        var value = RawValue;
        foreach (var handler in Buffs.OfType<BaseBuffHandler>().OrderBy(handler => handler.Priority))
        {
            if (handler is BuffHandler<T> fitting)
                value = fitting.GetBuffedValue(value, predicate);
            else
                Log.Error($"Fail try add buff {Id} {handler.GetType().Name} to {typeof(BuffHandler<T>).ReadableName()}, "
                    + $"stat is {GetType().ReadableName()}, TValue is {typeof(T).Name}");
        }

        return value;
    }

    public sealed override void AddBuff(BuffBase buff)
    {
        Buffs.Add(buff);
        buff.Context = Context;
        buff.StatContext = this;
        if (buff is BuffValue { HandlerType: var kind } && !Buffs.Exists(other => other.GetType() == kind))
            Buffs.Add((BuffBase)Activator.CreateInstance(kind, Context, this)!);
        UpdateReactiveValue(GetBuffedValue());
    }

    public sealed override void RemoveBuff(BuffBase buff)
    {
        Buffs.Remove(buff);
        buff.Context = null;
        buff.StatContext = null;
        if (buff is BuffValue { HandlerType: var kind } && !Buffs.OfType<BuffValue>().Any(other => other.HandlerType == kind))
            Buffs.RemoveAll(other => other.GetType() == kind);
        UpdateReactiveValue(GetBuffedValue());
    }

    public sealed override void UpdateValue(object? updatedStat)
    {
        RawValue = updatedStat is Stat<T> updated
            ? updated.RawValue
            : throw new InvalidCastException($"Stat {Id} takes its value from a {typeof(Stat<T>).ReadableName()} only.");
        UpdateReactiveValue(GetBuffedValue());
    }

    protected abstract void UpdateReactiveValue(T value);
}

/// <summary>The ordinary stat.</summary>
public class DefaultStat<T>(string id, T rawValue) : Stat<T>(id, rawValue)
{
    readonly ReactiveProperty<T> _ReactiveValue = new(rawValue);

    public override IReadonlyReactiveProperty<T> ReactiveBuffedValue => _ReactiveValue;

    protected override void UpdateReactiveValue(T value) => _ReactiveValue.Value = value;
}

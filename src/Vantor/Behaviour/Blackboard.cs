namespace Vantor.Behaviour;

/// <summary>A value that tasks read and write: a constant of one task, or a variable of the blackboard that several share.</summary>
public abstract class Variable
{
    /// <summary>Null for a constant.</summary>
    public string? Name { get; internal set; }

    public abstract Type Type { get; }

    internal abstract void Assign(object value);

    internal static Variable Holding(Type type, object value) =>
        (Variable)Activator.CreateInstance(typeof(Variable<>).MakeGenericType(type), value)!;
}

/// <inheritdoc/>
public sealed class Variable<T>(T value) : Variable
{
    public T Value { get; set; } = value;

    public override Type Type => typeof(T);

    public override string ToString() => Name is null ? $"{Value}" : $"${Name}";

    internal override void Assign(object value) => Value = (T)value;
}

/// <summary>The variables of one tree, as its files declare them.</summary>
public sealed class Blackboard
{
    readonly OrderedDictionary<string, (Variable Variable, Func<object> Initial)> _Variables = [];

    public Variable? Find(string name) => _Variables.TryGetValue(name, out var entry) ? entry.Variable : null;

    public T Get<T>(string name) => Require<T>(name).Value;

    public void Set<T>(string name, T value) => Require<T>(name).Value = value;

    /// <summary>Sets every variable back to the value in its file; one that holds an object gets a new object.</summary>
    public void Reset()
    {
        foreach (var (variable, initial) in _Variables.Values)
            variable.Assign(initial());
    }

    internal void Declare(string name, Type type, Func<object> initial)
    {
        var variable = Variable.Holding(type, initial());
        variable.Name = name;
        _Variables.Add(name, (variable, initial));
    }

    Variable<T> Require<T>(string name) =>
        Find(name) as Variable<T> ?? throw new PlainException($"The tree declares no variable {name} of the type {typeof(T).Name}.");
}

using System.Globalization;

namespace TamberLib.Tables.Conditions;

/// <summary>The tests about one part of the player's state. Its dependencies are injected before any of them runs.</summary>
public interface IConditionSet
{
    void Register(ConditionHandlers handlers);
}

/// <summary>The tests that rows can name. Their parameters are texts, whole numbers, booleans or dates like 31/1/2030.</summary>
public sealed class ConditionHandlers
{
    const string DateForm = "d/M/yyyy";

    readonly Dictionary<string, Handler> _Handlers = [];

    public ConditionHandlers(IEnumerable<IConditionSet> sets)
    {
        foreach (var set in sets)
            set.Register(this);
    }

    public void Add(string name, Func<bool> test) => _Handlers.Add(name, new([], _ => test()));

    public void Add<T>(string name, Func<T, bool> test) => _Handlers.Add(name, new([typeof(T)], values => test((T)values[0])));

    public void Add<T1, T2>(string name, Func<T1, T2, bool> test) =>
        _Handlers.Add(name, new([typeof(T1), typeof(T2)], values => test((T1)values[0], (T2)values[1])));

    /// <summary>An unknown test is not met, and an unreadable argument counts as 0, false or the earliest date.</summary>
    public bool Run(string name, string? argument)
    {
        if (!_Handlers.TryGetValue(name, out var handler))
            return false;
        string[] parts = Split(argument, handler);
        if (parts.Length != handler.Parameters.Length)
            throw new InvalidOperationException(WrongCount(parts, handler));
        return handler.Test([.. handler.Parameters.Zip(parts, (type, part) => Read(part, type) ?? Activator.CreateInstance(type)!)]);
    }

    /// <summary>
    /// Finds mistakes for which <see cref="Run"/> would throw, or which it would silently ignore; null if there are none.
    /// </summary>
    public string? FindFault(string name, string? argument)
    {
        if (!_Handlers.TryGetValue(name, out var handler))
            return $"there is no test '{name}'";
        string[] parts = Split(argument, handler);
        if (parts.Length != handler.Parameters.Length)
            return WrongCount(parts, handler);
        return handler.Parameters.Zip(parts, (type, part) => Read(part, type) is null ? $"'{part}' is not {Described(type)}" : null)
            .FirstOrDefault(fault => fault is not null);
    }

    /// <summary>The first of a row's arguments, which names what the test is about.</summary>
    public static string SubjectOf(string argument) => argument.Replace(" ", "").Split(',')[0];

    static string[] Split(string? argument, Handler handler)
    {
        string text = (argument ?? "").Replace(" ", "");
        return text.Length == 0 && handler.Parameters.Length == 0 ? [] : text.Split(',');
    }

    static string WrongCount(string[] parts, Handler handler) =>
        $"arguments count {parts.Length} not equals condition parameters count {handler.Parameters.Length}";

    static string Described(Type type) => Type.GetTypeCode(type) switch
    {
        TypeCode.DateTime => "a date like 31/1/2030",
        TypeCode.Boolean => "true or false",
        _ => "a whole number",
    };

    static object? Read(string text, Type type)
    {
        var culture = CultureInfo.InvariantCulture;
        return Type.GetTypeCode(type) switch
        {
            TypeCode.String => text,
            TypeCode.Int32 => int.TryParse(text, NumberStyles.AllowLeadingSign, culture, out int number) ? number : null,
            TypeCode.Boolean => bool.TryParse(text, out bool flag) ? flag : null,
            TypeCode.DateTime => DateTime.TryParseExact(text, DateForm, culture, DateTimeStyles.None, out var date) ? date : null,
            _ => throw new NotSupportedException($"condition argument type {type.Name} not supported"),
        };
    }

    sealed record Handler(Type[] Parameters, Func<object[], bool> Test);
}

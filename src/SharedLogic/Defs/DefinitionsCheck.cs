using System.Diagnostics.CodeAnalysis;

namespace TamberLib.Defs;

/// <summary>What one feature demands of the definitions. Every class that is one is asked.</summary>
public interface IDefinitionRules
{
    void Check(Definitions defs, DefinitionsCheck check);
}

/// <summary>
/// Holds the definitions against the rules of all features: a wrong row would otherwise fail a command in a player's hands.
/// </summary>
public sealed class DefinitionsCheck
{
    readonly Definitions _Defs;
    readonly List<string> _Faults = [];

    DefinitionsCheck(Definitions defs) => _Defs = defs;

    /// <summary>One line for each fault: the file, the row, and what is wrong.</summary>
    public static IReadOnlyList<string> FindFaults(Definitions defs)
    {
        var check = new DefinitionsCheck(defs);
        foreach (var rules in GameTypes.Implementing<IDefinitionRules>())
            ((IDefinitionRules)Activator.CreateInstance(rules)!).Check(defs, check);
        return check._Faults;
    }

    /// <summary>Notes a fault of the row unless the rule holds, and says whether it does.</summary>
    public bool Need(bool holds, object row, string reason)
    {
        if (!holds)
            _Faults.Add($"{_Defs.PlaceOf(row)}{(DefsParser.IdOf(row) is { Length: > 0 } id ? $" ({id})" : "")}: {reason}");
        return holds;
    }

    /// <summary>For what no single row is to blame for, such as one that is missing.</summary>
    public bool NeedOfPage(bool holds, string page, string reason)
    {
        if (!holds)
            _Faults.Add($"{ContentFiles.Shown($"{Definitions.Folder}/{page}{ContentFiles.DataEnding}")}: {reason}");
        return holds;
    }

    /// <summary>Follows an id in a row to another table.</summary>
    public bool Follow<T>(object row, string id, Dictionary<string, T> table, [NotNullWhen(true)] out T? found) where T : class =>
        Need(table.TryGetValue(id, out found), row, $"there is no {typeof(T).Name} '{id}'") && found is not null;
}

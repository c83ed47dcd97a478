using System.Collections.Frozen;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Vantor.Behaviour;

/// <summary>
/// Reads and checks the text of a tree, since a mistake there would otherwise only show as a unit that does nothing.
/// <code>
/// variable Range float 150                 # name, type and, if it is not the type's zero, the first value
/// Sequence Dynamic "chase"                 # a node's class, its settings and a label; a name alone means true
///   not Dead                               # children are indented by two spaces
///   OrbitTargetPosition Radius=$Range Output=$Destination TargetAngle=30
/// </code>
/// Values are written as in data files, without quotes and spaces. A setting that needs a variable and is left out takes the
/// variable of its own name.
/// </summary>
public sealed partial class TreeReader
{
    public const string Ending = ".txt";

    const int Indentation = 2;

    static readonly FrozenDictionary<string, Type> _NodeClasses = GameTypes.Implementing<Node>().ToFrozenDictionary(type => type.Name);

    static readonly ILookup<string, Type> _TypesByName = GameTypes.All.ToLookup(type => type.Name);

    static readonly Dictionary<string, Type> _PlainTypes = new()
    {
        ["bool"] = typeof(bool),
        ["int"] = typeof(int),
        ["uint"] = typeof(uint),
        ["float"] = typeof(float),
        [nameof(Vector2)] = typeof(Vector2),
        [nameof(Vector3)] = typeof(Vector3),
        [nameof(Quaternion)] = typeof(Quaternion),
    };

    readonly Tree _Tree;
    readonly Func<string, string> _TextOf;

    /// <summary>The file that is being read, preceded by the files that include it.</summary>
    readonly string[] _Files;

    /// <summary>The nodes that can still take children, by depth.</summary>
    readonly List<(Node Node, int Line)> _Open = [];

    Node? _Root;
    int _Line;

    TreeReader(Tree tree, Func<string, string> textOf, string[] files)
    {
        _Tree = tree;
        _TextOf = textOf;
        _Files = files;
    }

    /// <param name="textOf">Gives the text of the tree with a path, and of its sub-trees.</param>
    /// <exception cref="ContentException">The text has a fault; the message names the file and the line.</exception>
    public static Tree Read(string path, Func<string, string> textOf)
    {
        var tree = new Tree(path);
        tree.Root = new TreeReader(tree, textOf, [path]).ReadFile();
        return tree;
    }

    [GeneratedRegex("\"[^\"]*\"|\\S+")]
    private static partial Regex Word { get; }

    Node ReadFile()
    {
        foreach (string line in _TextOf(_Files[^1]).Split('\n'))
        {
            _Line++;
            string[] words = [.. Word.Matches(line).Select(word => word.Value).TakeWhile(word => !word.StartsWith('#'))];
            if (words is ["variable", .. var declaration])
                Declare(declaration);
            else if (words.Length > 0)
                AddNode(words, spaces: line.Length - line.TrimStart(' ').Length);
        }

        CloseFrom(depth: 0);
        return _Root ?? throw Fault("the file has no node");
    }

    void Declare(string[] words)
    {
        if (words is not [var name, var typeName, .. { Length: <= 1 } given])
            throw Fault("expected: variable NAME TYPE [VALUE]");
        var type = TypeNamed(typeName);
        object? first = given is [var text] ? Parse(name, type, text) : null;
        if (_Tree.Blackboard.Find(name) is not { } known)
            _Tree.Blackboard.Declare(name, type, () => first ?? Activator.CreateInstance(type)!);
        else if (known.Type != type)
            throw Fault($"the variable {name} is a {known.Type.Name} already");
    }

    Type TypeNamed(string name)
    {
        if (_PlainTypes.TryGetValue(name, out var plain))
            return plain;
        var fitting = _TypesByName[name].Where(type => type.IsEnum || type.GetConstructor([]) is not null);
        return fitting.ToList() is [var only] ? only : throw Fault($"no variable can be of the type '{name}'");
    }

    void AddNode(string[] words, int spaces)
    {
        int depth = spaces / Indentation;
        if (spaces % Indentation != 0 || depth > _Open.Count)
            throw Fault($"children are indented by {Indentation} spaces");
        if (depth == 0 && _Root is not null)
            throw Fault("a tree has only one root");
        CloseFrom(depth);

        var inverter = words is ["not", _, ..] ? Create([nameof(Inverter)]) : null;
        var node = Create(inverter is null ? words : words[1..]);
        inverter?.Below.Add(node);
        if (depth == 0)
            _Root = inverter ?? node;
        else
            _Open[^1].Node.Below.Add(inverter ?? node);
        _Open.Add((node, _Line));
    }

    void CloseFrom(int depth)
    {
        while (_Open.Count > depth)
        {
            var (node, line) = _Open[^1];
            _Open.RemoveAt(_Open.Count - 1);
            var (min, max) = node.ChildCount;
            if (node.Below.Count < min)
                throw Fault($"{node.GetType().Name} needs a child", line);
            if (node.Below.Count > max)
                throw Fault($"{node.GetType().Name} takes {(max == 0 ? "no children" : "only one child")}", line);
            if (node is SubTree subTree)
                node.Below.Add(ReadSubTree(subTree.Path, line));
        }
    }

    Node ReadSubTree(string path, int line) => _Files.Contains(path)
        ? throw Fault($"{path} would contain itself", line)
        : new TreeReader(_Tree, _TextOf, [.. _Files, path]).ReadFile();

    Node Create(string[] words)
    {
        var type = _NodeClasses.GetValueOrDefault(words[0]) ?? throw Fault($"unknown node '{words[0]}'");
        var node = (Node)Activator.CreateInstance(type)!;
        var unset = type.GetProperties().Where(property => property.SetMethod is { IsPublic: true }).ToList();
        foreach (string word in words[1..])
        {
            if (word is ['"', .. var label, '"'])
            {
                node.Label = label;
                continue;
            }

            string[] halves = word.Split('=', 2);
            var setting = unset.Find(property => property.Name == halves[0])
                ?? throw Fault($"{type.Name} has no setting '{halves[0]}', or it is given twice");
            unset.Remove(setting);
            setting.SetValue(node, ValueFor(setting, halves.ElementAtOrDefault(1) ?? "true"));
        }

        foreach (var setting in unset.Where(IsRequired))
        {
            if (HeldBy(setting) is null || _Tree.Blackboard.Find(setting.Name) is null)
                throw Fault($"{type.Name} needs its setting {setting.Name}");
            setting.SetValue(node, ValueFor(setting, $"${setting.Name}"));
        }

        _Tree.Add(node);
        return node;
    }

    object ValueFor(PropertyInfo setting, string text)
    {
        var held = HeldBy(setting);
        if (text is not ['$', .. var name])
        {
            if (held is null)
                return Parse(setting.Name, setting.PropertyType, text);
            return IsRequired(setting)
                ? throw Fault($"{setting.Name} takes only a variable")
                : Variable.Holding(held, Parse(setting.Name, held, text));
        }

        var variable = _Tree.Blackboard.Find(name) ?? throw Fault($"no variable {name} is declared above");
        if (held is null)
            throw Fault($"{setting.Name} takes only a constant");
        return variable.Type == held ? variable : throw Fault($"{setting.Name} needs a {held.Name}, but {name} is a {variable.Type.Name}");
    }

    object Parse(string name, Type type, string text)
    {
        try
        {
            // The most common types are read directly: setting up the data reader for one of them takes longer than reading a whole tree.
            return type switch
            {
                _ when type == typeof(string) => text,
                { IsEnum: true } => Enum.Parse(type, text),
                { IsPrimitive: true } => Convert.ChangeType(text, type, System.Globalization.CultureInfo.InvariantCulture),
                _ => JsonSerializer.Deserialize(text, type, ContentJson.Options) ?? throw new FormatException(),
            };
        }
        catch (Exception exception) when (exception is JsonException or FormatException or ArgumentException or OverflowException)
        {
            throw Fault($"{name} needs a {type.Name}, not '{text}'");
        }
    }

    /// <summary>The type of the variable that a setting takes; null if it takes none.</summary>
    static Type? HeldBy(PropertyInfo setting) =>
        setting.PropertyType.IsAssignableTo(typeof(Variable)) ? setting.PropertyType.GenericTypeArguments[0] : null;

    static bool IsRequired(PropertyInfo setting) => setting.IsDefined(typeof(RequiredMemberAttribute));

    ContentException Fault(string fault, int? line = null) =>
        new(ContentFiles.DisplayPath(_Files[^1] + Ending), $"line {line ?? _Line}: {fault}");
}

using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;
using Vantor.Entities;
using Zeph.Core;

namespace Zeph.Tests;

/// <summary>
/// Finds in compiled code which values of entities are only known to the client that runs them: fields of components, and whether an entity
/// carries one. They are set by bots, by types that name own pawns but no copies, or by others that work them out of such values.
/// </summary>
/// <remarks>
/// All that is read since the last value was stored counts as what the next is worked out of. Setting a field back to nothing counts for
/// nothing.
/// </remarks>
sealed class OwnersValues
{
    static readonly string[] _Changes = ["Add", "Remove", "Mark", "Enable", "Disable"], _Questions = ["Has", "IsEnabled", "TryGet"];

    readonly List<Statement> _Statements = [];
    readonly ILookup<MethodBase, object> _ReadsOf;

    /// <summary>Fields, types of components, local variables, and methods that return such a value.</summary>
    readonly HashSet<object> _Owners = [];

    /// <param name="types">Those whose code counts.</param>
    public OwnersValues(IEnumerable<Type> types)
    {
        foreach (var method in types.SelectMany(MethodCode.MethodsOf))
            Split(method);

        _ReadsOf = _Statements.SelectMany(statement => statement.Reads, (statement, value) => (statement.In, Value: value))
            .ToLookup(read => read.In, read => read.Value);
        var settings = _Statements.Where(statement => statement.Sets is not null).ToLookup(statement => statement.Sets!);
        var ownersCode = _Statements.Select(statement => AuthorOf(statement.In)).Distinct().Where(IsForOwnPawns).ToHashSet();
        int known;
        do
        {
            known = _Owners.Count;
            _Owners.UnionWith(_ReadsOf.Where(method => method.Any(_Owners.Contains)).Select(method => method.Key));
            _Owners.UnionWith(settings.Where(IsOwners).Select(value => value.Key));
        }
        while (_Owners.Count > known);

        bool IsOwners(IGrouping<object, Statement> value) => value.Key is Local
            ? value.Any(ReadsOwners)
            : value.All(statement => ownersCode.Contains(AuthorOf(statement.In)) || ReadsOwners(statement));

        bool ReadsOwners(Statement statement) => statement.Reads.Any(_Owners.Contains);
    }

    /// <summary>The type in which code is written; the compiler makes others for lambdas.</summary>
    public static Type AuthorOf(MemberInfo member) => member switch
    {
        Type type when !type.IsDefined(typeof(CompilerGeneratedAttribute)) => type,
        { DeclaringType: { } outer } => AuthorOf(outer),
        _ => (Type)member,
    };

    /// <summary>The names of such values that a type reads, itself or through functions.</summary>
    public IEnumerable<string> ReadBy(Type type)
    {
        Queue<MethodBase> methods = new(_ReadsOf.Select(reads => reads.Key).Where(method => AuthorOf(method) == type));
        HashSet<object> seen = [];
        while (methods.TryDequeue(out var method))
        {
            foreach (object value in _ReadsOf[method].Where(_Owners.Contains).Where(seen.Add))
            {
                if (value is MethodBase called)
                    methods.Enqueue(called);
            }
        }

        var fields = seen.OfType<FieldInfo>().Select(field => $"{field.DeclaringType!.Name}.{field.Name}");
        return fields.Concat(seen.OfType<Type>().Select(component => component.Name)).Order(StringComparer.Ordinal);
    }

    static bool IsForOwnPawns(Type type)
    {
        var used = TypeUse.Of(type).ToHashSet();
        return type.Namespace?.StartsWith("Zeph.Bots", StringComparison.Ordinal) == true
            || ((used.Contains(typeof(LocalTag)) || used.Contains(typeof(LocalPlayerControlTag))) && !used.Contains(typeof(RemoteTag)));
    }

    void Split(MethodBase method)
    {
        HashSet<object> reads = [];
        FieldInfo? changed = null;
        Instruction[] code = [.. MethodCode.Of(method)];
        for (int at = 0; at < code.Length; at++)
        {
            var (operation, operand) = code[at];
            string name = operation.Name!;
            if (operand is int variable && name.StartsWith("ldloc", StringComparison.Ordinal))
                reads.Add(new Local(method, variable));
            else if (operand is int target && name.StartsWith("stloc", StringComparison.Ordinal))
                End(new Local(method, target));
            else if (operand is FieldInfo field && typeof(IEntityData).IsAssignableFrom(field.DeclaringType))
            {
                if (operation == OpCodes.Stfld)
                    End(SetsBack(code, at) ? null : field);
                else
                    reads.Add(field);

                // Such as "+=", which takes the address of the field and stores through it.
                if (operation == OpCodes.Ldflda && code[at + 1].Code == OpCodes.Dup)
                    changed = field;
            }
            else if (changed is not null && name.StartsWith("stind", StringComparison.Ordinal))
            {
                End(changed);
                changed = null;
            }
            else if (operand is MethodInfo called)
                Call(called);
            else if (operation == OpCodes.Stfld || operation == OpCodes.Pop)
                End(null);
        }

        End(null);

        void Call(MethodInfo called)
        {
            bool isOfWorld = called.IsGenericMethod && (called.DeclaringType == typeof(World) || called.DeclaringType == typeof(Changes));
            if (isOfWorld && _Changes.Contains(called.Name))
                End(called.GetGenericArguments()[0]);
            else if (isOfWorld && _Questions.Contains(called.Name))
                reads.Add(called.GetGenericArguments()[0]);
            else if (!isOfWorld)
                reads.Add(called.Module.ResolveMethod(called.MetadataToken)!);
            if (called.ReturnType == typeof(void))
                End(null);
        }

        void End(object? value)
        {
            _Statements.Add(new(method, value, [.. reads]));
            reads.Clear();
        }
    }

    static bool SetsBack(Instruction[] code, int at) => code[at - 1] switch
    {
        { Operand: 0f } => true,
        { Code.Name: "ldnull" } => true,

        // After a jump it is only one of two values, such as the "false" of "a && b".
        { Code.Name: "ldc.i4.0" } => code[at - 2].Code.FlowControl != FlowControl.Branch,
        _ => false,
    };

    sealed record Local(MethodBase In, int Number);

    /// <summary>A stretch of code up to where it stores a value, or drops what it has read.</summary>
    sealed record Statement(MethodBase In, object? Sets, object[] Reads);
}

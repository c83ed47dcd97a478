/*
 * Guards the wire format by serializing one filled sample of each concrete record and comparing
 * the bytes, as hex, with a stored table. Filled creates a record and sets its keyed members, and
 * ValueOf derives each value from the member's name, calling Filled again for nested records. The
 * values depend on nothing but names and types, so the bytes change only when the format does.
 */
using System.Collections;
using System.Reflection;
using MessagePack;
using Quill.Serialization;

namespace Quill.Tests;

/// <summary>
/// Compares every record of the protocol with the bytes in <c>Wire.txt</c>. Each member gets a value derived from its name, so swapping two
/// keys changes the bytes.
/// </summary>
public class WireTableTests
{
    /// <summary>
    /// Records inside the outer record are filled, but their own records and lists stay null.
    /// Without the limit a type that contains itself would never end.
    /// </summary>
    const int MaxNesting = 1;

    [Fact]
    public void Every_record_is_written_as_the_table_says()
    {
        var records = typeof(StartGameMessage).Assembly.GetTypes()
            .Where(type => type.IsDefined(typeof(MessagePackObjectAttribute)) && type is { IsAbstract: false, IsGenericType: false });
        var written = records.Select(type => $"{type.Name} {Convert.ToHexString(Bytes(type))}").ToList();

        string[] table = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "Wire.txt"));

        // Both sides are compared as sets, so the order of the lines in the table does not matter.
        Assert.True(table.ToHashSet().SetEquals(written), $"The table lacks:\n{string.Join('\n', written.Except(table).Order())}\n"
            + $"Not written any more:\n{string.Join('\n', table.Except(written))}");
    }

    static byte[] Bytes(Type type) => MessagePackSerializer.Serialize(type, Filled(type, depth: 0), MessagePackFormat.Options);

    static object Filled(Type type, int depth)
    {
        // No constructor or initializer runs, so types without a parameterless constructor work
        // too, and members that are not set below stay zero or null.
        object record = System.Runtime.CompilerServices.RuntimeHelpers.GetUninitializedObject(type);
        foreach (var member in type.GetMembers().Where(member => member.IsDefined(typeof(KeyAttribute))))
        {
            if (member is FieldInfo field)
                field.SetValue(record, ValueOf(field.FieldType, field.Name, depth));
            else if (member is PropertyInfo { CanWrite: true } property)
                property.SetValue(record, ValueOf(property.PropertyType, property.Name, depth));
        }

        return record;
    }

    static object? ValueOf(Type declared, string name, int depth)
    {
        var type = Nullable.GetUnderlyingType(declared) ?? declared;
        // The remainder keeps the number within 0 to 126, which fits even the smallest numeric
        // types. For "Id" the steps are 73, then (73 * 31 + 100) % 127 = 77.
        int number = name.Aggregate(0, (sum, letter) => (sum * 31 + letter) % 127);
        if (type == typeof(string))
            return name;
        if (type == typeof(bool))
            return number % 2 == 0;
        if (type == typeof(Vector3))
            return new Vector3(number, 0, 0);
        if (type == typeof(byte[]))
            return new[] { (byte)number };
        if (type.IsEnum)
            return Enum.ToObject(type, number);
        if (type.IsPrimitive)
            return Convert.ChangeType(number, type);
        // This check follows the simple types, so strings and numbers are filled even in the
        // innermost record.
        if (depth >= MaxNesting || type.IsAbstract)
            return null;
        if (type.IsDefined(typeof(MessagePackObjectAttribute)))
            return Filled(type, depth + 1);
        if (!type.IsGenericType || type.GetGenericTypeDefinition() != typeof(List<>))
            return null;

        var list = (IList)Activator.CreateInstance(type)!;
        // The element keeps the depth of the list, so a list of records in the outer record holds
        // one filled record. An element that comes out null leaves the list empty.
        if (ValueOf(type.GenericTypeArguments[0], name, depth) is { } element)
            list.Add(element);
        return list;
    }
}

/*
 * Writes and reads values as JSON through one options object, built in the constructor. Its
 * resolver passes each type's contract to AllowDerived, which registers the nameable classes that
 * can stand in for that type.
 */
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace TamberLib.Serialization;

/// <summary>Indented JSON, for looking at a player's state. A value of a derived class is written with the name of its class.</summary>
public sealed class TextJsonSerializer : ISerializer
{
    const string SharedLogicAssembly = "Zeph.SharedLogic";

    readonly JsonSerializerOptions _Settings;

    /// <summary>Text can name only classes of the shared logic.</summary>
    public TextJsonSerializer() : this([.. GameTypes.All.Where(type => type.Assembly.GetName().Name == SharedLogicAssembly)]) { }

    public TextJsonSerializer(IReadOnlyList<Type> nameableTypes) => _Settings = new JsonSerializerOptions
    {
        WriteIndented = true,
        IncludeFields = true,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver().WithAddedModifier(info => AllowDerived(info, nameableTypes)),
    };

    public byte[] Serialize<T>(T value) => JsonSerializer.SerializeToUtf8Bytes(value, _Settings);
    /// <summary>
    /// The JSON text null gives null for a reference type, despite the non-null return type.
    /// </summary>
    public T Deserialize<T>(byte[] data) => JsonSerializer.Deserialize<T>(data, _Settings)!;
    public object? Deserialize(Type type, byte[] data) => JsonSerializer.Deserialize(data, type, _Settings);

    static void AllowDerived(JsonTypeInfo info, IReadOnlyList<Type> nameableTypes)
    {
        if (info.Kind != JsonTypeInfoKind.Object)
            return;

        foreach (var type in nameableTypes)
        {
            // Abstract and open generic types cannot be instantiated. The declared type itself is
            // skipped, so a field of type B holding a B carries no class name, while one holding a
            // derived D carries D's full name.
            if (type is not { IsAbstract: false, ContainsGenericParameters: false } || type == info.Type || !type.IsAssignableTo(info.Type))
                continue;
            info.PolymorphismOptions ??= new JsonPolymorphismOptions();
            info.PolymorphismOptions.DerivedTypes.Add(new JsonDerivedType(type, type.FullName!));
        }
    }
}

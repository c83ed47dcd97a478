using System.Reflection;
using System.Reflection.Emit;

namespace Vantor.Entities;

/// <summary>Maps the members of a prototype to those of the instance being made.</summary>
internal sealed class EntityMap
{
    public Dictionary<Entity, Entity> Copies { get; } = [];

    public void Remap(ref Entity entity)
    {
        if (Copies.TryGetValue(entity, out var copy))
            entity = copy;
    }

    public void CopyArray<T>(ref T[]? array)
    {
        if (array is null or [])
            return;

        array = (T[])array.Clone();
        if (EntityRemapper<T>.Apply is not { } remap)
            return;

        foreach (ref var element in array.AsSpan())
            remap(this, ref element);
    }
}

/// <summary>Finishes the copy of a structure: remaps its entity fields, however deeply nested, and gives it its own arrays.</summary>
internal static class EntityRemapper<T>
{
    public delegate void Step(EntityMap map, ref T value);

    /// <summary>Null for a type that a plain copy leaves complete.</summary>
    public static readonly Step? Apply = Compile();

    /// <summary>
    /// Emits code, because only that can take the address of a private or read-only field without reflecting on every copy.
    /// </summary>
    static Step? Compile()
    {
        var places = EntityRemapper.Places(typeof(T), []);
        if (places.Count == 0)
            return null;

        var method = new DynamicMethod($"Remap{typeof(T).Name}", null, [typeof(EntityMap), typeof(T).MakeByRefType()], true);
        EntityRemapper.Emit(method.GetILGenerator(), places);
        return method.CreateDelegate<Step>();
    }
}

internal static class EntityRemapper
{
    /// <summary>A chain of fields that leads to a value to correct, and the method of the map that corrects it.</summary>
    public sealed record Place(FieldInfo[] Path, MethodInfo Correction);

    public static List<Place> Places(Type type, FieldInfo[] path)
    {
        if (type == typeof(Entity))
            return [new Place(path, typeof(EntityMap).GetMethod(nameof(EntityMap.Remap))!)];
        if (type.IsSZArray)
            return [new Place(path, typeof(EntityMap).GetMethod(nameof(EntityMap.CopyArray))!.MakeGenericMethod(type.GetElementType()!))];
        if (!type.IsValueType || type.IsPrimitive || type.IsEnum)
            return [];

        var fields = type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
        return [.. fields.SelectMany(field => Places(field.FieldType, [.. path, field]))];
    }

    public static void Emit(ILGenerator code, List<Place> places)
    {
        foreach (var place in places)
        {
            code.Emit(OpCodes.Ldarg_0);
            code.Emit(OpCodes.Ldarg_1);
            foreach (var field in place.Path)
                code.Emit(OpCodes.Ldflda, field);
            code.Emit(OpCodes.Call, place.Correction);
        }

        code.Emit(OpCodes.Ret);
    }
}

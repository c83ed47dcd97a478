using System.Linq.Expressions;
using System.Reflection;
using System.Reflection.Emit;

namespace Quill.Caching;

/// <summary>Turns members into compiled functions. Compiling is slow and calling is quick, so keep what you get.</summary>
public static class Accessors
{
    /// <summary>Like <c>new T()</c>, but what the constructor throws arrives as it is and not wrapped.</summary>
    public static T New<T>() where T : new() => (T)Activator.CreateInstance(
        typeof(T), BindingFlags.Instance | BindingFlags.Public | BindingFlags.DoNotWrapExceptions, null, null, null)!;

    public static Func<object> Creator(Type type) => Expression.Lambda<Func<object>>(Boxed(Expression.New(type))).Compile();

    /// <summary>A reader of a field or a property.</summary>
    public static Func<object, object?> Getter(MemberInfo member)
    {
        var instance = Expression.Parameter(typeof(object));
        var value = Expression.MakeMemberAccess(Expression.Convert(instance, member.DeclaringType!), member);
        return Expression.Lambda<Func<object, object?>>(Boxed(value), instance).Compile();
    }

    public static Action<object, object?> Setter(PropertyInfo property) =>
        Setter(property, property.PropertyType, code => code.Emit(OpCodes.Callvirt, property.GetSetMethod(nonPublic: true)!));

    public static Action<object, object?> Setter(FieldInfo field) =>
        Setter(field, field.FieldType, code => code.Emit(OpCodes.Stfld, field));

    // Emitted, because expression trees refuse to write read-only fields.
    static Action<object, object?> Setter(MemberInfo member, Type valueType, Action<ILGenerator> store)
    {
        var owner = member.DeclaringType!;

        // The unused first parameter makes it a closed delegate, which is called without shuffling arguments.
        var method = new DynamicMethod($"Set{member.Name}", null, [typeof(object), typeof(object), typeof(object)], owner.Module, true);
        var code = method.GetILGenerator();
        code.Emit(OpCodes.Ldarg_1);
        code.Emit(owner.IsValueType ? OpCodes.Unbox : OpCodes.Castclass, owner);
        code.Emit(OpCodes.Ldarg_2);
        code.Emit(OpCodes.Unbox_Any, valueType);
        store(code);
        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<Action<object, object?>>(member);
    }

    static UnaryExpression Boxed(Expression value) => Expression.Convert(value, typeof(object));
}

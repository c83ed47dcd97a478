using System.Linq.Expressions;
using System.Reflection;

namespace Quill.Caching;

/// <summary>Compiles access to members into functions. Creating one is slow and calling it is fast, so store the result.</summary>
[UnusedByGame]
public static class CompiledAccessors
{
    public static Func<object> Creator(Type type) => Expression.Lambda<Func<object>>(Boxed(Expression.New(type))).Compile();

    /// <summary>A function that reads a field or a property.</summary>
    public static Func<object, object?> Getter(MemberInfo member)
    {
        var instance = Expression.Parameter(typeof(object));
        return Expression.Lambda<Func<object, object?>>(Boxed(MemberOf(instance, member)), instance).Compile();
    }

    /// <summary>
    /// A function that writes a field or a property, whose setter need not be public. The value must have exactly the member's type.
    /// </summary>
    public static Action<object, object?> Writer(MemberInfo member)
    {
        var instance = Expression.Parameter(typeof(object));
        var value = Expression.Parameter(typeof(object));
        var place = MemberOf(instance, member);
        var writing = Expression.Assign(place, Expression.Convert(value, place.Type));
        return Expression.Lambda<Action<object, object?>>(writing, instance, value).Compile();
    }

    /// <summary>Unboxes a structure in place, so that a writer changes the one in the box instead of a copy.</summary>
    static MemberExpression MemberOf(Expression instance, MemberInfo member) => Expression.MakeMemberAccess(
        member.DeclaringType!.IsValueType
            ? Expression.Unbox(instance, member.DeclaringType)
            : Expression.Convert(instance, member.DeclaringType),
        member);

    static UnaryExpression Boxed(Expression value) => Expression.Convert(value, typeof(object));
}

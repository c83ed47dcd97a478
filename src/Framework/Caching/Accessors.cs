using System.Linq.Expressions;
using System.Reflection;

namespace Quill.Caching;

/// <summary>Turns members into functions. Making one may be slow and calling it is quick, so keep what you get.</summary>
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
        return Expression.Lambda<Func<object, object?>>(Boxed(MemberOf(instance, member)), instance).Compile();
    }

    /// <summary>A writer of a field or a property, whose setter need not be public. Only a value of the very type fits.</summary>
    public static Action<object, object?> Writer(MemberInfo member)
    {
        var (instance, value) = (Expression.Parameter(typeof(object)), Expression.Parameter(typeof(object)));
        var place = MemberOf(instance, member);
        var writing = Expression.Assign(place, Expression.Convert(value, place.Type));
        return Expression.Lambda<Action<object, object?>>(writing, instance, value).Compile();
    }

    /// <summary>Not compiled: the start-up fills hundreds of fields once each, and the runtime writes them fast enough.</summary>
    public static Action<object, object?> Setter(FieldInfo field) => field.SetValue;

    // Unboxing in place lets a writer change the structure in the box, not a copy.
    static MemberExpression MemberOf(Expression instance, MemberInfo member) => Expression.MakeMemberAccess(
        member.DeclaringType!.IsValueType
            ? Expression.Unbox(instance, member.DeclaringType)
            : Expression.Convert(instance, member.DeclaringType),
        member);

    static UnaryExpression Boxed(Expression value) => Expression.Convert(value, typeof(object));
}

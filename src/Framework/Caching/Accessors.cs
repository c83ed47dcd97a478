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
        var value = Expression.MakeMemberAccess(Expression.Convert(instance, member.DeclaringType!), member);
        return Expression.Lambda<Func<object, object?>>(Boxed(value), instance).Compile();
    }

    public static Action<object, object?> Setter(PropertyInfo property) =>
        (owner, value) => property.SetValue(owner, value, BindingFlags.DoNotWrapExceptions, null, null, null);

    /// <summary>Not compiled: the start-up fills hundreds of fields once each, and the runtime writes them fast enough.</summary>
    public static Action<object, object?> Setter(FieldInfo field) => field.SetValue;

    static UnaryExpression Boxed(Expression value) => Expression.Convert(value, typeof(object));
}

using System.Reflection;

namespace Quill.Caching;

/// <summary>Creates objects and fills their fields by reflection.</summary>
public static class Accessors
{
    /// <summary>Like <c>new T()</c>, but exceptions from the constructor are not wrapped.</summary>
    public static T New<T>() where T : new() => (T)Activator.CreateInstance(
        typeof(T), BindingFlags.Instance | BindingFlags.Public | BindingFlags.DoNotWrapExceptions, null, null, null)!;

    /// <summary>Not compiled: the start-up fills hundreds of fields once each, and reflection is fast enough for that.</summary>
    public static Action<object, object?> Setter(FieldInfo field) => field.SetValue;
}

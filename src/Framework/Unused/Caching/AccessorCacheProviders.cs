using System.Reflection;

namespace Quill.Caching;

/// <summary>Compiled parameterless constructors.</summary>
[UnusedByGame]
public sealed class ConstructorCacheProvider() : FuncCacheProvider<Type, Func<object>>(CompiledAccessors.Creator);

/// <summary>Compiled readers of fields.</summary>
[UnusedByGame]
public sealed class FieldGetterCacheProvider() : FuncCacheProvider<FieldInfo, Func<object, object?>>(CompiledAccessors.Getter);

/// <summary>Compiled writers of fields.</summary>
[UnusedByGame]
public sealed class FieldSetterCacheProvider() : FuncCacheProvider<FieldInfo, Action<object, object?>>(CompiledAccessors.Writer);

/// <summary>Compiled readers of properties.</summary>
[UnusedByGame]
public sealed class PropertyGetterCacheProvider() : FuncCacheProvider<PropertyInfo, Func<object, object?>>(CompiledAccessors.Getter);

/// <summary>Compiled writers of properties, also of those whose setter is not public.</summary>
[UnusedByGame]
public sealed class PropertySetterCacheProvider() : FuncCacheProvider<PropertyInfo, Action<object, object?>>(CompiledAccessors.Writer);

using System.Reflection;

namespace Zeph.Tests;

/// <summary>Finds the types that a compiled type uses. Constants leave no trace in compiled code.</summary>
public static class TypeUse
{
    const BindingFlags Own =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    /// <summary>
    /// The types in its declaration, its members, their attributes and their code, in no order and some of them repeatedly.
    /// </summary>
    public static IEnumerable<Type> Of(Type type) =>
        new[] { type.BaseType }.Concat(type.GetInterfaces()).Concat(type.GetMembers(Own).SelectMany(InMember))
            .Concat(type.GetMembers(Own).Append(type).SelectMany(InMarks)).SelectMany(PartsOf);

    /// <summary>The types that its code creates by one of their constructors, some of them repeatedly.</summary>
    public static IEnumerable<Type> MadeBy(Type type) =>
        from method in MethodCode.MethodsOf(type)
        from constructor in NamedIn(method).OfType<ConstructorInfo>()
        select constructor.DeclaringType;

    /// <summary>The type that is not nested in another one.</summary>
    public static Type Outermost(Type type) => type.DeclaringType is { } outer ? Outermost(outer) : type;

    static IEnumerable<Type?> InMember(MemberInfo member) =>
        member is MethodBase method && method.GetMethodBody() is { } body
            ? [.. InHead(method), .. body.LocalVariables.Select(local => local.LocalType), .. NamedIn(method).SelectMany(InHead)]
            : InHead(member);

    /// <summary>The attributes, and the types that they name.</summary>
    static IEnumerable<Type?> InMarks(MemberInfo member) => member.CustomAttributes.SelectMany(mark =>
        mark.ConstructorArguments.Concat(mark.NamedArguments.Select(argument => argument.TypedValue))
            .Select(argument => argument.Value as Type).Append(mark.AttributeType));

    static IEnumerable<Type?> InHead(MemberInfo member) => member switch
    {
        Type type => [type],
        FieldInfo field => [field.DeclaringType, field.FieldType],
        MethodInfo method => [method.DeclaringType, method.ReturnType, .. method.GetGenericArguments(), .. ParametersOf(method)],
        MethodBase constructor => [constructor.DeclaringType, .. ParametersOf(constructor)],
        _ => [],
    };

    static IEnumerable<Type> ParametersOf(MethodBase method) => method.GetParameters().Select(parameter => parameter.ParameterType);

    /// <summary>A list of ships counts as a list and as ships.</summary>
    static IEnumerable<Type> PartsOf(Type? type) => type switch
    {
        null or { IsGenericParameter: true } => [],
        { HasElementType: true } => PartsOf(type.GetElementType()),
        _ => type.GetGenericArguments().SelectMany(PartsOf).Prepend(type),
    };

    /// <summary>The types, fields and methods that the instructions name.</summary>
    static IEnumerable<MemberInfo> NamedIn(MethodBase method) =>
        MethodCode.Of(method).Select(instruction => instruction.Operand).OfType<MemberInfo>();
}

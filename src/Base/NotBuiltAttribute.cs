namespace Vantor;

/// <summary>Marks a class that holds its place in a start-up list but does no work yet: replace the class, never the list.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Interface | AttributeTargets.Struct, Inherited = false)]
public sealed class NotBuiltAttribute : Attribute;

namespace Zeph.Core;

/// <summary>
/// Only set for entities with a <see cref="LocalTag"/>, or derived from such values. Most pawns of an online battle have no such tag here,
/// so a view or a sound that used such a value would show nothing of them.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Struct)]
public sealed class LocalOnlyAttribute : Attribute;

namespace Zeph.Core;

/// <summary>
/// Only set for entities with a <see cref="LocalTag"/>, or worked out of what is. Most pawns of an online battle have none here: a view
/// or a sound that went by such a value would show nothing of them.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Struct)]
public sealed class LocalOnlyAttribute : Attribute;

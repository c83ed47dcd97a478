namespace Quill.Inspector;

/// <summary>Tells a tool that edits designer data how to show a member. The game itself reads none of these marks.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public abstract class InspectorAttribute : Attribute;

/// <summary>Picks an asset of the type from below the folder.</summary>
public sealed class AssetPickAttribute(Type resourceType, string baseFolderPath) : InspectorAttribute
{
    public Type ResourceType => resourceType;
    public string BaseFolderPath => baseFolderPath;
}

/// <summary>Picks a resource of the type from the folder; the member holds its path.</summary>
public sealed class ResourcePickAttribute(Type resourceType, string folderPath) : InspectorAttribute
{
    public Type ResourceType => resourceType;
    public string BaseFolderPath => folderPath;
}

/// <summary>Shows a button that calls a method of the object.</summary>
public sealed class ButtonAttribute(string method, string? label = null) : InspectorAttribute
{
    public string MethodName => method;
    public string? ButtonLabel => label;
}

/// <summary>Shows the member only while another one is true or, inverted, false.</summary>
public sealed class ConditionalHideInInspectorAttribute(string propertyName, bool invert = false) : InspectorAttribute
{
    public string PropertyName => propertyName;
    public bool Invert => invert;
}

/// <summary>Offers the values that the named members give.</summary>
public sealed class DropdownAttribute(params string[] sourceNames) : InspectorAttribute
{
    public string[] SourceNames { get; set; } = sourceNames;
}

/// <summary>Keeps both ends of a range within limits.</summary>
public sealed class IntervalAttribute(float min, float max) : InspectorAttribute
{
    public float Min => min;
    public float Max => max;
}

/// <summary>Shows the member without letting it be changed.</summary>
public sealed class ReadOnlyAttribute : InspectorAttribute;

/// <summary>Offers the full names of the types derived from one; with an attribute's type, only of those that carry it.</summary>
public sealed class TypeSelectorAttribute(
    Type baseType, bool acceptAbstract = false, bool acceptInterface = false, Type? acceptableAttributeType = null) : InspectorAttribute
{
    public Type BaseType => baseType;
    public bool AcceptAbstract => acceptAbstract;
    public bool AcceptInterface => acceptInterface;
    public Type? AcceptableAttributeType => acceptableAttributeType;
}

/// <summary>Offers the processors that can start an application.</summary>
public sealed class AppInitializationProcessorSelectorAttribute : InspectorAttribute;

/// <summary>Fills the member from a component, that of the name if one is given.</summary>
public sealed class GetComponentAttribute(string? name = null) : InspectorAttribute
{
    public string? Name => name;
}

using System.Text.Json.Serialization;

namespace Vantor;

/// <summary>Lets a class be created from text that says <c>"kind": "name"</c>; without a name, the class's own counts.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ContentKindAttribute(string? name = null) : Attribute
{
    public string? Name => name;
}

/// <summary>Designer data that know the file they came from.</summary>
public abstract class DataAsset
{
    /// <summary>The file's name without folder and ending.</summary>
    [JsonIgnore] public string AssetName { get; set; } = "";

    /// <summary>Called once all fields are read. An exception here counts as a fault of the file.</summary>
    public virtual void OnLoaded() { }
}

/// <summary>A fault in a content file; the message names the file and the place.</summary>
public sealed class ContentException(string file, string fault, Exception? cause = null) : PlainException($"{file}: {fault}", cause);

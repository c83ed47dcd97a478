using System.Text.Json.Serialization;

namespace Vantor;

/// <summary>Lets a class be created from text with <c>"kind": "name"</c>. Without a name, the name of the class is used.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ContentKindAttribute(string? name = null) : Attribute
{
    public string? Name => name;
}

/// <summary>Designer data that knows which file it came from.</summary>
public abstract class DataAsset
{
    /// <summary>The file's name without folder and ending.</summary>
    [JsonIgnore] public string AssetName { get; set; } = "";

    /// <summary>Called after all fields have been read. An exception here counts as a mistake in the file.</summary>
    public virtual void OnLoaded() { }
}

/// <summary>A mistake in a content file; the message says which file and where.</summary>
public sealed class ContentException(string file, string fault, Exception? cause = null) : PlainException($"{file}: {fault}", cause);

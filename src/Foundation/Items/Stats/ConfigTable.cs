using Quill.Configs;

namespace Zeph.Items.Stats;

/// <summary>A file of <c>content/Config/GameConfigs</c>: the records of one storage folder that do not belong to a single item.</summary>
[ContentKind]
public sealed class ConfigTable
{
    public const string Folder = "Config/GameConfigs";

    public required IReadOnlyList<IConfig> Rows { get; init; }
}

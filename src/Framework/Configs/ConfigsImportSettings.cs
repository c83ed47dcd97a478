using Quill.Inspector;

namespace Quill.Configs;

/// <summary>Tells an import tool which pages of a table become which records, and how they are stored.</summary>
[ContentKind]
public sealed class ConfigsImportSettings : DataAsset
{
    [TypeSelector(typeof(IConfigStorageStrategy))]
    public string SaveStrategyName { get; set; } = "";
    public List<ConfigImportSettings> Configs { get; set; } = [];

    public Type? SaveStrategy => ReflectionExtensions.GetTypeByName(SaveStrategyName);
}

/// <summary>One page of the table: each of its rows becomes a record in the folder.</summary>
public sealed class ConfigImportSettings
{
    public string Page { get; set; } = "";
    public string ResourcesPath { get; set; } = "";

    [TypeSelector(typeof(IConfig))]
    public string DataTypeName { get; set; } = "";

    [TypeSelector(typeof(PathGeneratorBase))]
    public string PathGeneratorName { get; set; } = typeof(PathGeneratorBase).FullName!;

    public Type? DataType => ReflectionExtensions.GetTypeByName(DataTypeName);
    public Type? PathGeneratorType => ReflectionExtensions.GetTypeByName(PathGeneratorName);
}

/// <summary>A table that records are imported from.</summary>
public sealed record ConfigsSource(string Name, string TableId);

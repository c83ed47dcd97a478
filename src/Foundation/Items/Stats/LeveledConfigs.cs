using Quill.Configs;

namespace Zeph.Items.Stats;

/// <summary>A record of which an item has one for each level.</summary>
public interface ILeveledConfig : IConfig
{
    int Level { get; }
}

/// <summary>Names the file of a record with a level, for tools that write such files.</summary>
public sealed class ItemPathGenerator : PathGeneratorBase
{
    public override string GenerateName(IConfig config) => config is ILeveledConfig leveled
        ? $"{leveled.Id}_{leveled.Level}"
        : throw new ArgumentException($"config {config.GetType()} don't implement {nameof(ILeveledConfig)}");
}

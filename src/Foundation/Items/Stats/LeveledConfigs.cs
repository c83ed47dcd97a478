using Quill.Configs;
using Quill.Stats;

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

/// <summary>The stats of <see cref="StatItemType.TestItem"/>, with which stats and buffs are tried out.</summary>
public sealed class TestItemStatsConfig : ILeveledConfig
{
    public string Id = "";
    public int Level;
    [Stat(StatId.Health, typeof(DefaultStat<float>))] public float MaxHealth;
    [Stat(StatId.RespawnCount, typeof(DefaultStat<int>))] public int RespawnCount;

    string IConfig.Id => Id;
    int ILeveledConfig.Level => Level;
}

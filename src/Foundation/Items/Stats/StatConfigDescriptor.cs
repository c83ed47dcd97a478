using Quill.Stats;

namespace Zeph.Items.Stats;

/// <summary>Identifies the item whose stats are needed. A level below 1 means that the item has no level.</summary>
public readonly record struct StatConfigDescriptorData(string Id, int Level, int MergeTier);

/// <summary>Names the stat record of an item.</summary>
public readonly record struct StatConfigDescriptor(StatItemType Type, StatConfigDescriptorData Data)
{
    public static implicit operator ConfigDescriptor<StatItemType, StatConfigDescriptorData>(StatConfigDescriptor descriptor) =>
        new(descriptor.Type, descriptor.Data);
}

/// <summary>Says where the stat record of an item is found in the storage.</summary>
public sealed class StatConfigPathGenerator : PathGeneratorBase<ConfigDescriptor<StatItemType, StatConfigDescriptorData>>
{
    public override string GeneratePath(ConfigDescriptor<StatItemType, StatConfigDescriptorData> descriptor)
    {
        var (type, item) = descriptor;
        return item.Level < 1 ? ItemConfigStorage.FolderPath(type.ToString()) + item.Id : $"Config/{type}/Configs/{item.Id}_{item.Level}";
    }
}

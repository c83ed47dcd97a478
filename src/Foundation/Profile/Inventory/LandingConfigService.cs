using Quill.Configs;
using Quill.Services;
using Zeph.Items;
using Zeph.Items.Stats;

namespace Zeph.Profile.Inventory;

/// <summary>Knows how each landing slot brings its vehicles ashore.</summary>
public sealed class LandingConfigService : ILoadableService
{
    [Dependency] readonly IConfigStorageStrategy _ConfigStorageStrategy = null!;

    Dictionary<string, LandingType> _LandingSlotTypes = [];

    public void Load() => _LandingSlotTypes = _ConfigStorageStrategy.LoadAll(ItemConfigStorage.FolderPath("LandingSlots"))
        .Cast<LandingSlotConfig>()
        .ToDictionary(slot => slot.SlotId, slot => slot.LandingType);

    public LandingType GetLandingTypeBySlot(string slotId) => _LandingSlotTypes.GetValueOrDefault(slotId);
}

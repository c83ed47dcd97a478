using Quill.Configs;
using Quill.Stats;
using TamberLib.Fleet.Equipment;

namespace Zeph.Items.Stats;

/// <summary>Which kind of stats an item has.</summary>
public sealed class StatItemTypeConfig : IConfig
{
    public string Id = "";
    public StatItemType StatItemType;

    string IConfig.Id => Id;
}

/// <summary>The item whose template and shared data another item uses.</summary>
public sealed class MainItemLinkConfig : IConfig
{
    public string Id = "";
    public string MainItemId = "";

    string IConfig.Id => Id;
}

/// <summary>The subtype as which an item is shown.</summary>
public sealed class ItemSubtypeConfigs : IConfig
{
    public string Id = "";
    public ItemSubtype ItemPreviewType;

    string IConfig.Id => Id;
}

/// <summary>The navy of an item.</summary>
public sealed class ItemFractionConfig : IConfig
{
    public string Id = "";
    public FractionType Fraction;

    string IConfig.Id => Id;
}

/// <summary>A special feature of an item.</summary>
[ContentKind]
public sealed class ItemPeculiarityConfig : IConfig
{
    public string ItemId = "";
    public string Peculiarity = "";
    public string Icon = "";
    public bool IsDrawback;

    string IConfig.Id => $"{ItemId} {Peculiarity}";
}

/// <summary>The item that goes into an empty slot of a type.</summary>
[ContentKind]
public sealed class DefaultSlotItemConfig : IConfig
{
    public EquipmentSlotType SlotType;
    public string DefaultWeapon = "";

    string IConfig.Id => SlotType.ToString();
}

/// <summary>A weapon or ability that is built into a launched unit.</summary>
public sealed class PawnWeaponSlotConfig : IConfig
{
    public string Id = "";
    [Stat(PawnWeaponSlotStatId.PawnId, typeof(DefaultStat<string>))] public string PawnId = "";
    [Stat(PawnWeaponSlotStatId.Index, typeof(DefaultStat<int>))] public int Index;
    [Stat(PawnWeaponSlotStatId.EquipmentSlotType, typeof(DefaultStat<EquipmentSlotType>))] public EquipmentSlotType EquipmentSlotType;
    [Stat(PawnWeaponSlotStatId.SocketCount, typeof(DefaultStat<int>))] public int SocketCount;
    [Stat(PawnWeaponSlotStatId.EquipItemModel, typeof(DefaultStat<string>))] public string EquipItemModel = "";
    public bool HiddenSlot;

    string IConfig.Id => Id;
}

/// <summary>The button that fires a weapon on one pawn.</summary>
[ContentKind]
public sealed class WeaponButtonMappingConfig : IConfig
{
    public string Id = "";
    public string PawnId = "";
    public int Index;

    string IConfig.Id => Id;
}

/// <summary>How a landing slot brings its vehicles ashore.</summary>
public sealed class LandingSlotConfig : IConfig
{
    public string SlotId = "";
    public LandingType LandingType;

    string IConfig.Id => SlotId;
}

namespace Zeph.Weapons;

/// <summary>What an entity is, as a target.</summary>
public struct FocusData : IComponent
{
    public FocusLayerType FocusLayer;
    public FocusTargetType FocusTargetType;
}

/// <summary>What a weapon or group may aim at.</summary>
public struct FocusingData : IComponent
{
    public FocusLayerType FocusingTargetLayers;
    public FocusTargetType FocusingTargetType;
}

/// <summary>What any weapon of the pawn may aim at.</summary>
public struct GeneralFocusingData : IComponent
{
    public FocusLayerType FocusingTargetLayers;
    public FocusTargetType FocusingTargetType;
}

/// <summary>Nobody's sight takes this entity as its target.</summary>
public struct FocusDisableTag : IComponent;

using TamberLib.Fleet.Upgrades;

namespace Zeph.Signals;

/// <summary>Requests the interface sound with this name.</summary>
public readonly record struct PlaySoundSignal(string TrackName);

/// <summary>Requests the clip with this name from the audio service.</summary>
public readonly record struct PlayAudioSignal(string AudioClip);

/// <summary>A button with the ordinary click has been pressed.</summary>
public readonly record struct DefaulClickSignal;

/// <summary>Another ship has been picked in a list.</summary>
public readonly record struct SelectShipSound;

/// <summary>A slot of a ship in the shop has been picked.</summary>
public readonly record struct ShowSlotInfoSignal;

/// <summary>The upgrade button has been pressed; false if the player had too little currency.</summary>
public readonly record struct UpgradeClickSignal(bool Success);

/// <summary>The upgrade wheel begins to turn towards this result.</summary>
public readonly record struct UpgradeResultWheelAnimationSignal(UpgradeResult Result);

/// <summary>An item has been picked in the item shop.</summary>
public readonly record struct ItemChooseSoundSignal;

/// <summary>The buy button of the item shop has been pressed, before any check.</summary>
public readonly record struct ShopBuyButtonSoundSignal;

/// <summary>A reward window with at least one item is about to open.</summary>
public readonly record struct ItemPurchasedSoundSignal;

/// <summary>The light of a roulette passes a slot, or stops on the won one.</summary>
public readonly record struct HighlightRouletteItemSignal(bool IsDropped);

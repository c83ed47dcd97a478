namespace Zeph.Signals;

/// <summary>The match has started.</summary>
/// <param name="IsNow">False for a player who joins later or returns.</param>
public readonly record struct StartMatchSignal(bool IsNow);

/// <summary>The countdown before the match shows another second.</summary>
public readonly record struct UpdateTimerSignal;

/// <summary>The local player has lost while the match goes on, and may watch the others.</summary>
public readonly record struct EnableObserverPanelSignal;

/// <summary>The interface has been hidden or shown; the services that hide it also send false when they load and unload.</summary>
public readonly record struct HideInterfaceSignal(bool IsHidden);

/// <summary>Whether the current menu screen offers the button that hides the interface.</summary>
public readonly record struct HideButtonVisableSignal(bool Visable);

/// <summary>The local player has pressed the button of an ability.</summary>
public readonly record struct LocalAbilityClicked(uint AbilityGameId);

/// <summary>A helicopter squadron has been ordered to land its troops, so its button disappears.</summary>
public readonly record struct RemoveControlGroupSignal(uint GameId);

/// <summary>The sight's zoom has been switched on or off.</summary>
public readonly record struct ZoomChangedSignal(bool ZoomEnabled);

/// <summary>The zoom has changed; true only while it is on and the local player controls a main pawn.</summary>
public readonly record struct ZoomPawnOrientationEnableSignal(bool ZoomEnabled);

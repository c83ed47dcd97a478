using Zeph.Contexts;
using Zeph.UI;

namespace Zeph.Signals;

/// <summary>The menu's scene has loaded.</summary>
public readonly record struct SceneLoadEndSignal(Scenes Scene);

/// <summary>The port and shop screens have loaded.</summary>
public readonly record struct MenuLoadTriggerSignal;

/// <summary>The current screen has changed; the first screen has no old state.</summary>
public readonly record struct SwitchUIStateCompletedSignal(UIState? OldState, UIState NewState);

/// <summary>Sets or removes the content of the menu's header at one priority.</summary>
public readonly record struct ChangeHeaderSignal(HeaderStatePriority Priority, bool Remove, HeaderState HeaderState);

/// <summary>All of the header's counters except one must stop, so that they do not reveal a prize before the wheel does.</summary>
public readonly record struct HoldCurrenciesSignal(string ExceptId);

/// <summary>The header must update its currencies, and follow them again if it was held.</summary>
public readonly record struct ForceUpdateCurrenciesSignal;

/// <summary>The scale of the interface has been set up.</summary>
public readonly record struct UICanvasScalingInitializedSignal;

/// <summary>Moves the notifications sideways, out of the merge screen's way; 0 moves them back.</summary>
public readonly record struct SetNotificationOffsetSignal(float Offset);

/// <summary>The player's id has been copied to the clipboard.</summary>
public readonly record struct CopyToClipboardSignal;

/// <summary>The button of a feature that is not available yet has been pressed.</summary>
public readonly record struct ComingSoonSignal;

/// <summary>The player has given the game this many stars.</summary>
public readonly record struct AppRatedSignal(int Rating);

namespace Zeph.Signals;

/// <summary>The start-up has confirmed the player's privacy consent.</summary>
public readonly record struct GDPRAcceptedSignal;

/// <summary>The login has returned the player's profile.</summary>
public readonly record struct BackendConnectedSignal;

/// <summary>The backend has stopped responding, or responds again, while the game continues.</summary>
public readonly record struct BackendConnectionChangedSignal(string Message);

/// <summary>The start-up has completed the login.</summary>
public readonly record struct AuthorizationCompletedSignal;

/// <summary>A context has run through its load list.</summary>
public sealed record GameReadySignal;

/// <summary>The menu is being unloaded.</summary>
public readonly record struct MenuUnloadSignal;

/// <summary>The return to the menu has started.</summary>
public readonly record struct SwitchContextSignal;

/// <summary>The entity world is gone: code that holds entities or subscriptions for it must release them.</summary>
public readonly record struct WorldDisposeSignal;

/// <summary>A battle is being started; first of two signals.</summary>
public readonly record struct StartBattleSoundSignal;

/// <summary>A battle is being started; follows <see cref="StartBattleSoundSignal"/>.</summary>
public readonly record struct GotoBattleSignal;

/// <summary>The map of the battle has been loaded, so pawns may be spawned.</summary>
public sealed record LoadGameSceneSignal;

/// <summary>The matchmaking scene is to use its near camera (on the way into the battle) or its far one.</summary>
public readonly record struct SetMMCameraSignal(bool IsNear);

/// <summary>The loading screen is to show this status.</summary>
public readonly record struct LoadingStatusSignal(string StatusId);

namespace Zeph.Signals;

/// <summary>Start-up has seen the player's privacy consent.</summary>
public readonly record struct GDPRAcceptedSignal;

/// <summary>The login has answered with the player's profile.</summary>
public readonly record struct BackendConnectedSignal;

/// <summary>The backend has fallen silent, or answers again, while the game plays on.</summary>
public readonly record struct BackendConnectionChangedSignal(string Message);

/// <summary>Start-up has passed the login.</summary>
public readonly record struct AuthorizationCompletedSignal;

/// <summary>A context has run through its load list.</summary>
public sealed record GameReadySignal;

/// <summary>The menu is being unloaded.</summary>
public readonly record struct MenuUnloadSignal;

/// <summary>The way back to the menu has been started.</summary>
public readonly record struct SwitchContextSignal;

/// <summary>The entity world is gone: whoever holds entities or subscriptions for it lets go.</summary>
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

using Vantor.Controls;
using Vantor.Entities;

namespace Zeph.Signals;

/// <summary>
/// Requests that a player takes control of another pawn after <c>Delay</c> seconds; the request is valid for <c>MaxLifetime</c> seconds.
/// </summary>
public readonly record struct ChangeControlIntentionSignal(uint GameIdToControl, float Delay = 0.3f, float MaxLifetime = 1);

/// <summary>A player, human or bot, controls another pawn now. The previous one may be lost; its id is 0 if there was none.</summary>
public readonly record struct ControlChangedSignal(uint NewControlledId, uint PreviousControlledId, Entity NewControlledEntity);

/// <summary>The local player controls another pawn now; follows the <see cref="ControlChangedSignal"/> of the same change.</summary>
public readonly record struct LocalPlayerControlChangedSignal(uint NewControlledId, Entity NewControlledEntity);

/// <summary>The drone that the local player controls has left its formation and flies into its target.</summary>
public readonly record struct LocalPlayerKamikazeSignal;

/// <summary>Requests a short vibration: for the player's own shot, a change of gear or a button.</summary>
public readonly record struct HapticFeedbackSignal;

/// <summary>The input action of a movement button was pressed in this frame.</summary>
public readonly record struct ClickMoveButtonSignal(InputAction Action);

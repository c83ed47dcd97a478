using Vantor.Entities;

namespace Zeph.Signals;

/// <summary>A tutorial has begun.</summary>
public readonly record struct TutorialStartedSignal(string TutorialId, int TutorialNumber);

/// <summary>A step of the running tutorial is done.</summary>
public readonly record struct TutorialStepCompleteSignal(string TutorialId, int TutorialNumber, string StepId, int StepNumber);

/// <summary>A tutorial has ended; only the first one can be skipped.</summary>
public readonly record struct TutorialCompletedSignal(string TutorialId, int TutorialNumber, bool Skiped);

/// <summary>The menu has found that a tutorial cannot start, for this reason.</summary>
public readonly record struct TutorialDiscardedSignal(string TutorialId, int TutorialNumber, string FailReason);

/// <summary>The player has pressed a skip button.</summary>
public readonly record struct SkipTutorialSignal;

/// <summary>The first tutorial has set its scene up, so measuring the frame rate may begin.</summary>
public readonly record struct StartTutorialScenePerformanceSignal;

/// <summary>Prevents or allows changing the controlled pawn.</summary>
public readonly record struct LockChangeControlSignal(bool LockActive);

/// <summary>Shows or hides the status marker of a ship.</summary>
public readonly record struct ShipStatusMarkerEnableSignal(uint ShipGameId, bool State);

/// <summary>Switches the highlight of a ship on or off; follows the ship's <see cref="ShipStatusMarkerEnableSignal"/>.</summary>
public readonly record struct ShipFocusEnableSignal(Entity ShipEntity, bool State);

/// <summary>Shows or hides the markers of landing zones and points.</summary>
public sealed record LandingZoneMarkerEnableSignal(bool Enable);

/// <summary>Shows or hides all parts of the battle screen.</summary>
public sealed record SetUIStateSignal(bool State);

/// <summary>Shows or hides one part of the battle screen.</summary>
public sealed record SetUIPartStateSignal(UIPart Part, bool State);

/// <summary>Makes all controls usable or not.</summary>
public sealed record SetUIInteractableStateSignal(bool State);

/// <summary>Makes one control usable or not.</summary>
public sealed record SetUIPartInteractableStateSignal(UIInteractablePart Part, bool State);

namespace Zeph.Signals;

/// <summary>The player's nickname has changed.</summary>
public readonly record struct ChangeNicknameSignal;

/// <summary>The account's experience has changed, and perhaps its level.</summary>
public readonly record struct ChangeLevelExpInfoSignal(bool LevelChanged, bool ExpChanged);

/// <summary>A request for profiles has finished; says for each player whether a profile is available now.</summary>
public readonly record struct LoadPlayerProfilesSignal(IReadOnlyList<(Guid PlayerId, bool HasProfile)> PlayerIds);

/// <summary>Another ten seconds of play time have been counted and saved.</summary>
public readonly record struct RefreshPlayTimeSignal;

namespace Zeph.Signals;

/// <summary>The result of a match for the local player.</summary>
public enum MatchResult { Draw, Win, Defeat }

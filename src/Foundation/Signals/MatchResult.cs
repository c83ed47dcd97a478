namespace Zeph.Signals;

/// <summary>How a match has ended for the local player.</summary>
public enum MatchResult { Draw, Win, Defeat }

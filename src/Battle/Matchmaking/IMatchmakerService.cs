namespace Quill.Matchmaking;

/// <summary>Finds a match.</summary>
[NotBuilt]
public interface IMatchmakerService;

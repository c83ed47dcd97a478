namespace Zeph.Net.Pawns;

/// <summary>Team of each short player id.</summary>
[NotBuilt]
public sealed class TeamService;

namespace Zeph.Net.Pawns;

/// <summary>Squadron membership queries.</summary>
[NotBuilt]
public sealed class ClientSquadronInfoService;

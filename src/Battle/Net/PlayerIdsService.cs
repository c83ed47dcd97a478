namespace Zeph.Net;

/// <summary>Maps player ids to short ids and back.</summary>
[NotBuilt]
public sealed class PlayerIdsService;

namespace Quill.Net;

/// <summary>The connection to the room.</summary>
[NotBuilt]
public interface IGameServer;

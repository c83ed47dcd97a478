namespace Quill.Net;

/// <summary>Builds the configuration of a battle.</summary>
[NotBuilt]
public class ClientConfigsService;

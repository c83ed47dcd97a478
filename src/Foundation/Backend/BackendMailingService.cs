namespace Quill.Backend;

/// <summary>Polls the player's inbox.</summary>
[NotBuilt]
public sealed class BackendMailingService;

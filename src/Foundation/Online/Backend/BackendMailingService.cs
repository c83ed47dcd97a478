namespace Quill.Online.Backend;

/// <summary>Polls the player's inbox.</summary>
[NotBuilt]
public sealed class BackendMailingService;

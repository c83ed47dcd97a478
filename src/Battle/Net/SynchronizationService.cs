namespace Quill.Net;

/// <summary>Receives, acknowledges and applies snapshots.</summary>
[NotBuilt]
public sealed class SynchronizationService<TSnapshot>;

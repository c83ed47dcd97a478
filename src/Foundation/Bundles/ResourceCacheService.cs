namespace Quill.Bundles;

/// <summary>Keeps loaded resources for their next use.</summary>
[NotBuilt]
public sealed class ResourceCacheService;

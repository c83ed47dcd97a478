namespace Zeph.Core;

/// <summary>A switch for each axis.</summary>
public record struct Bool3(bool X, bool Y, bool Z);

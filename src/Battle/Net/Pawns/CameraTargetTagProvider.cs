namespace Zeph.Net.Pawns;

/// <summary>The camera-target entity and its position.</summary>
[NotBuilt]
public sealed class CameraTargetTagProvider;

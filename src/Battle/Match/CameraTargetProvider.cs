namespace Zeph.Match;

/// <summary>Locally controlled entity for the camera.</summary>
[NotBuilt]
public sealed class CameraTargetProvider;

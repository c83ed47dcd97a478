namespace Zeph.CameraControl;

/// <summary>Air-bomb target prediction.</summary>
[NotBuilt]
public sealed class AirbombTargetPredictionService;

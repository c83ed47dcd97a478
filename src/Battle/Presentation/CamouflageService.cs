namespace Zeph.Presentation;

/// <summary>The camouflage of every ship.</summary>
[NotBuilt]
public sealed class CamouflageService;

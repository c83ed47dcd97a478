namespace Zeph.Tutorials;

/// <summary>Sets a ship's base detection distance on signal.</summary>
[NotBuilt]
public sealed class ChangeVisionService;

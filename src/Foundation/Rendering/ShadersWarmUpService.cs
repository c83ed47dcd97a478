namespace Quill.Rendering;

/// <summary>Compiles shaders before they are first needed.</summary>
[NotBuilt]
public sealed class ShadersWarmUpService;

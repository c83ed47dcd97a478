namespace Quill.Rendering;

/// <summary>Plays pooled visual effects by name.</summary>
[NotBuilt]
public sealed class VisualEffectService;

namespace Zeph.Profile.Tutorials;

/// <summary>The text hints of the tutorials.</summary>
[NotBuilt]
public sealed class TextHintService;

namespace Zeph.Profile.Tutorials;

/// <summary>Darkens all but what a tutorial points at.</summary>
[NotBuilt]
public sealed class TutorialHighlighterService;

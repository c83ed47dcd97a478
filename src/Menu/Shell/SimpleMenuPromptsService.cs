namespace Zeph.Shell;

/// <summary>The key prompts of the menu.</summary>
[NotBuilt]
public sealed class SimpleMenuPromptsService;

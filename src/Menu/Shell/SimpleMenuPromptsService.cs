namespace Zeph.Shell;

/// <summary>The place for the port's prompts. It starts none: the rookie path already points at the Battle button.</summary>
public sealed class SimpleMenuPromptsService;

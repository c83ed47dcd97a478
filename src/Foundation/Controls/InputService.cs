namespace Zeph.Controls;

/// <summary>Owns the action map of the running game.</summary>
[NotBuilt]
public sealed class InputService;

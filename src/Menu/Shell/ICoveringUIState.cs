namespace Zeph.Shell;

/// <summary>Marks a screen whose backdrop hides the harbour, but leaves its sounds on.</summary>
public interface IShadedUIState;

/// <summary>Marks a screen that covers the harbour: a backdrop hides it, and its engines fall silent.</summary>
public interface ICoveringUIState : IShadedUIState;

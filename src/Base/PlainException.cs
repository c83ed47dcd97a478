namespace Vantor;

/// <summary>A failure whose message tells the user everything they need, so it is shown without a stack trace.</summary>
public class PlainException(string message, Exception? cause = null) : Exception(message, cause);

namespace Vantor;

/// <summary>A failure whose message says all that a person needs, so it is shown without a stack.</summary>
public class PlainException(string message, Exception? cause = null) : Exception(message, cause);

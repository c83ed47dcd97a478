namespace VantorDI;

/// <summary>An error of the container, one of its providers or a scene finder.</summary>
public sealed class ContainerException(string? message = null, Exception? inner = null) : Exception(message, inner);

namespace Quill.Net;

/// <summary>The timers of the messaging layer, on the frame.</summary>
[NotBuilt]
public sealed class FiberTimerProvider;

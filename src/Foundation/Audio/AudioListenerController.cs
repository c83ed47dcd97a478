namespace Zeph.Audio;

/// <summary>Keeps the listener where the camera is.</summary>
[NotBuilt]
public sealed class AudioListenerController : Component;

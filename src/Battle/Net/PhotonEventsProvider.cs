namespace Quill.Net;

/// <summary>Hands the room service's events to the frame.</summary>
[NotBuilt]
public sealed class PhotonEventsProvider : Component;

namespace Zeph.Tutorials;

/// <summary>The announcements of the tutorials.</summary>
[NotBuilt]
public sealed class AnnouncementService;

namespace Zeph.Profile.Tutorials;

/// <summary>The announcements of the tutorials.</summary>
[NotBuilt]
public sealed class AnnouncementService;

namespace Zeph.Match;

/// <summary>Returns to the port when a test drive has ended.</summary>
[NotBuilt]
public sealed class TestDriveMatchResultService;

namespace Zeph.Bots;

/// <summary>Controls the bots of a test drive.</summary>
[NotBuilt]
public sealed class TestDriveAIControlService : AIControlService;

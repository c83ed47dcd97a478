namespace Vantor.Tests;

/// <summary>What a check has found, in full: a comparison would cut it off.</summary>
static class Findings
{
    public static void AssertNone(IReadOnlyCollection<string> faults) => Assert.True(faults.Count == 0, string.Join('\n', faults));
}

namespace Vantor.Tests;

/// <summary>Reports the findings of a check in full: a comparison would cut them off.</summary>
static class Findings
{
    /// <param name="path">Of the English file, below <c>content</c>.</param>
    public static string MissingText(string path, string key) => $"content/{path}: {key} is missing, and every language needs it";

    public static void AssertNone(IReadOnlyCollection<string> faults) => Assert.True(faults.Count == 0, string.Join('\n', faults));

    /// <summary>A file that cannot be read ends the check, and is its only finding.</summary>
    public static void AssertNone(Func<IReadOnlyCollection<string>> check)
    {
        try
        {
            AssertNone(check());
        }
        catch (ContentException unreadable)
        {
            Assert.Fail(unreadable.Message);
        }
    }
}

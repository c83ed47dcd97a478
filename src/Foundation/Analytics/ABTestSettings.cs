using TamberLib.Progress.Players;

namespace Quill.Analytics;

/// <summary>A player is in one of the first two; the others are for settings that name groups.</summary>
public enum TestGroup { A, B, None, All }

/// <summary>The groups into which a development build puts its player. <c>None</c> leaves them in their own.</summary>
public sealed class ABTestSettings
{
    public TestGroup ForceGroup { get; set; } = TestGroup.None;
    public ExtendedTestGroup ExtendedForceGroup { get; set; } = ExtendedTestGroup.None;
}

using TamberLib.Progress.Players;

namespace Quill.Analytics;

/// <summary>A player is in one of the first two; the others are for settings that name groups.</summary>
public enum TestGroup { A, B, None, All }

/// <summary>The groups to which a development build assigns its player. <c>None</c> keeps the player's own groups.</summary>
public sealed class ABTestSettings
{
    public TestGroup ForceGroup { get; set; } = TestGroup.None;
    public ExtendedTestGroup ExtendedForceGroup { get; set; } = ExtendedTestGroup.None;
}

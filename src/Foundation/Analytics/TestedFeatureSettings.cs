using TamberLib.Progress.Players;

namespace Quill.Analytics;

/// <summary>Features that only some players get, to measure their effect.</summary>
public enum TestedFeature { None, x2CurrencyAmountForFirstPurchase, SimpleAdRewards }

/// <summary>A feature is for those who are in either of its two groups.</summary>
public sealed class TestedFeatureContainer
{
    public TestedFeature Feature { get; set; }
    public TestGroup ActiveTestGroup { get; set; } = TestGroup.None;
    public ExtendedTestGroup ExtendedTestGroup { get; set; } = ExtendedTestGroup.None;

    public bool IsFor(TestGroup group, ExtendedTestGroup extendedGroup) =>
        ActiveTestGroup == TestGroup.All || ActiveTestGroup == group
        || ExtendedTestGroup == ExtendedTestGroup.All || ExtendedTestGroup == extendedGroup;
}

/// <summary>Which features depend on a group. One that is not listed is for everybody.</summary>
[ContentKind]
public sealed class TestedFeatureSettings : DataAsset
{
    public List<TestedFeatureContainer> TestedFeature { get; set; } = [];
}

using Quill.Services;
using TamberLib.Progress.Players;

namespace Quill.Analytics;

/// <summary>Knows the player's test groups, and so which of the tested features they have.</summary>
public sealed class ABTestingService : ILoadableService
{
    [Dependency] readonly ABTestingModule _ABTestingModule = null!;
    [Dependency] readonly ABTestSettings _Settings = null!;
    [Dependency] readonly TestedFeatureSettings _FeatureSettings = null!;

    Dictionary<TestedFeature, TestedFeatureContainer> _Features = [];

    public bool IsInExperimentGroup => Build.IsDevelopment && _Settings.ForceGroup is (TestGroup.A or TestGroup.B)
        ? _Settings.ForceGroup == TestGroup.B
        : _ABTestingModule.IsInExperimentGroup;

    public ExtendedTestGroup ExtendedTestGroup => Build.IsDevelopment && _Settings.ExtendedForceGroup < ExtendedTestGroup.None
        ? _Settings.ExtendedForceGroup
        : _ABTestingModule.ExtendedTestGroup;

    public void Load() => _Features = _FeatureSettings.TestedFeature.ToDictionary(entry => entry.Feature);

    public bool IsFeatureAvailable(TestedFeature feature) =>
        !_Features.TryGetValue(feature, out var entry) || entry.IsFor(IsInExperimentGroup ? TestGroup.B : TestGroup.A, ExtendedTestGroup);
}

namespace Quill.Analytics;

/// <summary>Which A/B tests run.</summary>
[NotBuilt]
public sealed class ABTestSettings;

using Zeph.Hosting;

namespace Zeph.Analytics;

/// <summary>Tells every analytics service who has logged in.</summary>
[NotBuilt]
public sealed class UpdateAnalyticsAfterLogin : NotBuiltTask;

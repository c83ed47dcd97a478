using Zeph.Startup;

namespace Zeph.Backend;

/// <summary>Fetches the document that names the servers.</summary>
[NotBuilt]
public sealed class FetchStaticRoutingData : NotBuiltTask;

using Zeph.Hosting;

namespace Zeph.Online.Backend;

/// <summary>Fetches the document that names the servers.</summary>
[NotBuilt]
public sealed class FetchStaticRoutingData : NotBuiltTask;
